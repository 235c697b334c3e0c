export { swBoxTerminate } from '@/storage/workers';
export { cleanLogsInWorker, delegateToWorker } from './delegation';
export { setupSwHealthHooks, setupWwHealthHooks } from './health-hooks';
export { limitedSqlBridge } from './limited-sql-bridge';
export { registerOfflineServiceWorker } from './register-offline-service-worker';
export { startOfflineWorker } from './start-offline-worker';
