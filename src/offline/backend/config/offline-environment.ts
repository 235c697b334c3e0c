import type { DatabaseEngine, DatabaseError, SqlBridge } from '@/storage/db';
import type { BatchCleaner, MailBridgeLogLayerInit } from '@/telemetry/logger';
import type { OfflineTracer } from '../logging/offline-logger';

/** What the offline code has to be told about the login and the place that it runs in. */
export interface OfflineEnvironment {
  /** The user's e-mail; part of every database name. */
  login: string;
  dbEngine: DatabaseEngine;
  sqlBridge?: SqlBridge;
  /** Hears of every database failure, in the page and in the worker alike. */
  reportDatabaseError: (error: DatabaseError) => void;
  /** Whose days and clocks the user lives by; that of the stored account when absent. */
  timeZone?: string;
  buildVersion: string;
  tracer: OfflineTracer;
  sendMailBridgeLog: MailBridgeLogLayerInit['sendLog'];
  loggerCleaner: BatchCleaner;
}
