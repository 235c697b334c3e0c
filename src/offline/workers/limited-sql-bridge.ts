import { sqlBridgeSender } from '@/offline/status';
import { limitAnswers } from '@/storage/db';

/** The way to the native database for the offline work of the page and of its worker, which learn of its silence together. */
export const limitedSqlBridge = limitAnswers(sqlBridgeSender);
