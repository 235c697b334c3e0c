/*
 * Gives out two random ids: one for the device, kept in the tracer's storage for later pages if
 * localStorage works, and one for the session, kept in the page record.
 */
import { createUuid } from '@/foundation/ids';
import { getTracerRecord } from './page-record';
import { getTracerStorage } from './storage';

const DEVICE_KEY = 'tracer-device-id';

export function getTracerDeviceId(): string {
  const storage = getTracerStorage();
  const known = storage.getItem(DEVICE_KEY);
  if (known) return known;
  const created = createUuid();
  storage.setItem(DEVICE_KEY, created);
  return created;
}

/** Lasts as long as the page. */
export function getTracerSessionId(): string {
  const record = getTracerRecord();
  record.sessionId ??= createUuid();
  return record.sessionId;
}
