import type { EventTimes } from '@/client/models';
import { toTimestamp } from '@/foundation/dates';

/** Somebody else's program may have written dates that are none: no form can show such an event. */
export function hasTimes({ from, to }: EventTimes): boolean {
  return !Number.isNaN(toTimestamp(from) + toTimestamp(to));
}
