export { getAttachTypeByAttachId, isTempAttach } from './viewer-patterns';
export { generateCloudViewerUrl, parseCloudViewerUrl, validateCloudViewerUrl } from './viewer-url';
export { AttachType, Errors, ParamsKeys } from './viewer-vocabulary';
