export { getAttachTypeByAttachId, isTempAttach } from './viewer-patterns';
export { generateCloudViewerUrl, parseCloudViewerUrl, validateCloudViewerUrl } from './viewer-url';
