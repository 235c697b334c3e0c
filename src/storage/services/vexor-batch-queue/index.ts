export { OfflineVexorBatchQueue } from './offline-vexor-batch-queue';
export { getVexorBatchQueueSchema, type VexorBatchTables } from './vexor-batch-queue-store';
