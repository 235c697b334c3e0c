export { LastWords } from './last-words';
export { OfflineVexorBatchQueue } from './offline-vexor-batch-queue';
export { getVexorBatchQueueSchema, type VexorBatchTables } from './vexor-batch-queue-store';
