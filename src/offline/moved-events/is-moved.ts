import type { CalendarEvent } from '@/client/models';
import { getAccountTimezone } from '@/config/user-time';
import type { EventRecord } from '@/offline/backend';
import { occursAt, toEndless } from '@/offline/backend/recurrence';
import { hasSameRule } from './part-finder';

/** When an event takes place, as somebody has known or chosen it. */
export interface KnownTimes {
  from?: string | null | undefined;
  to?: string | null | undefined;
  recurrence?: EventRecord['recurrence'];
}

/**
 * Whether an event takes place at other times than all of these. Of a series any time will do. Its rule counts only where a
 * change brings one: hours alone go with any.
 */
export function isMoved(event: CalendarEvent, change: KnownTimes, known: readonly KnownTimes[]): boolean {
  const isSeries = Boolean(event.recurrence) && !event.recurrenceID;
  const usual = known.find(({ recurrence }) => recurrence)?.recurrence ?? event.recurrence;
  const [start, end] = [Date.parse(event.from), Date.parse(event.to)];
  const isAt = ({ from, to, recurrence = usual }: KnownTimes) => {
    if (!from || !to) return false;
    const knownStart = Date.parse(from);
    if (Date.parse(to) - knownStart !== end - start) return false;
    if (knownStart === start) return true;
    // What others have made a series of its own may begin after the time that was known.
    const [first, later] = knownStart < start ? [{ ...event, from, recurrence }, start] : [event, knownStart];
    return isSeries && occursAt(toEndless(first), later, getAccountTimezone());
  };
  const all = [change, ...known];
  if (!all.some(isAt)) return true;
  const isRuled = isSeries && change.recurrence !== undefined;
  return isRuled && !all.some((one) => one.recurrence && hasSameRule(event, one));
}
