import { MS_IN_DAY, MS_IN_SECOND } from '@/foundation/dates';

/** In milliseconds. */
export function day(count: number): number {
  return count * MS_IN_DAY;
}

export function msToSec(milliseconds: number): number {
  return Math.floor(milliseconds / MS_IN_SECOND);
}

/** Promos keep every time in whole seconds, as the helper flags do. */
export function getCurrentTimestamp(): number {
  return msToSec(Date.now());
}
