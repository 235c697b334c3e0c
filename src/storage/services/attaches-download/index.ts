export { AttachesDownloadAnalytics } from './attaches-download-analytics';
export { AttachesDownloadSdk } from './attaches-download-sdk';
export type { AttachesError } from './attaches-outcome';
export { type AttachmentId, getAttachmentIdString } from './attachment-id';
export { CloudTokenProvider } from './cloud-token-provider';
export { AttachesPriority, type FileStatus, type OfflineFileRecord, type StatusEvent } from './file-status';
