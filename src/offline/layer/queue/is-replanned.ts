import type { CalendarEvent } from '@/client/models';
import type { EventRecord } from '@/offline/backend';
import { isMoved } from './is-moved';

/**
 * Whether others have made something else of an event than the device's copy had. One time of a series was known by its day:
 * where all of them have been moved, it goes along.
 */
export function isReplanned(
  newest: CalendarEvent,
  known: readonly EventRecord[],
  isOneTime: boolean,
): boolean {
  const { recurrenceID, from, title, updatedAt = '' } = newest;
  const whole = known.find(({ recurrenceKind }) => recurrenceKind !== 'override');
  const time = isOneTime && recurrenceID ? Date.parse(recurrenceID) : undefined;
  const own = known.find(({ recurrenceIdTs }) => recurrenceIdTs === time) ?? whole;
  // The copy may also be the newer one: it has what the person has changed since.
  if (!whole || !own || Date.parse(updatedAt) <= Date.parse(own.updatedAt)) return false;
  if (time === undefined) return title !== whole.title || isMoved(newest, {}, [whole]);
  return Date.parse(from) !== time && Date.parse(from) !== Date.parse(own.from);
}
