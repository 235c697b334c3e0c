export { OfflineApi } from './offline-api';
export type { SentChange } from './queue/give-way';
