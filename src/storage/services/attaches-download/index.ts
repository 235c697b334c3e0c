export { AttachesDownloadAnalytics } from './attaches-download-analytics';
export { AttachesDownloadSdk } from './attaches-download-sdk';
export type { AttachesError, AttachesOutcome } from './attaches-outcome';
export { type AttachmentId, getAttachmentIdString } from './attachment-id';
export { AttachesBridgeType } from './bridge-adapters';
export { CloudTokenProvider } from './cloud-token-provider';
export { AttachesPriority, type FileStatus, type OfflineFileRecord, type StatusEvent } from './file-status';
