export { type CloudAttach, getOfflineAttachId, getOfflineAttachIds } from './cloud-attach';
export { OfflineAttachesService } from './offline-attaches-service';
export { OfflineAttachesVisibleService } from './offline-attaches-visible-service';
