export { type DocumentSettings, readDocumentSettings } from './document-settings';
export { type DocumentAssets, renderOfflineDocument } from './offline-document';
export { preloadableChunkNames } from './offline-document-data';
