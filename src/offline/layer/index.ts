export { OfflineApi } from './offline-api';
