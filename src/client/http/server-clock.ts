import { clamp } from 'es-toolkit';
import { MS_IN_SECOND } from '@/foundation/dates';

/** How far the server's clock is ahead of the device's. */
let leadMs = 0;

/** From an answer's "Date", which leaves out the fraction of the second. The device is wrong only where that proves it. */
export function noteServerTime(date: string | null | undefined, askedAt: number): void {
  const time = Date.parse(date ?? '');
  if (Number.isNaN(time)) return;
  leadMs = clamp(0, time - Date.now(), time + MS_IN_SECOND - askedAt);
}

/** Whether the server has got it later than the device's `time`: phones may be wrong by minutes. */
export function isWrittenSince({ updatedAt = '' }: { updatedAt?: string }, time: number): boolean {
  return !(Date.parse(updatedAt) <= time + leadMs);
}
