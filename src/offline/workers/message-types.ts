export const OFFLINE_WORKER_NAME = 'offline-worker';

export const TabToWorkerMessageType = {
  FOUNDATION_RPC: 'FOUNDATION_RPC',
  CLEAN_LOGGER_BATCH: 'CLEAN_LOGGER_BATCH',
  /** For the service worker alone. */
  SAVE_PAGE_CACHE: 'SAVE_PAGE_CACHE',
} as const;

/** What only the page can do. */
export const WorkerToTabMessageType = {
  FOUNDATION_PROXY_SQL_BRIDGE: 'FOUNDATION_PROXY_SQL_BRIDGE',
  FOUNDATION_DB_ERROR: 'FOUNDATION_DB_ERROR',
  TRACER_SEND: 'TRACER_SEND',
  MAIL_BRIDGE_SEND_LOG: 'MAIL_BRIDGE_SEND_LOG',
} as const;
