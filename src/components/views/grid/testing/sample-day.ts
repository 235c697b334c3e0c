/*
 * Builds sample events for the grid from short texts: a list is split at each comma and space, an
 * item at its spaces, and its two clocks are laid on the given day.
 */
import { AttendeeStatus } from '@/config';
import { hoursToMinutes, makeDay, toClockDate } from '@/foundation/dates';
import type { GridEventData } from '../grid-event-data';

export const DAY = makeDay(2027, 3, 17);

/** "09:30" of the sample day; "25:00" is in the next and "-1:00" in the one before. */
export function at(clock: string, day = DAY): Date {
  // An empty clock reads as 0 and so means midnight, and "9" equals "09:00".
  const [hours = 0, minutes = 0] = clock.split(':').map(Number);
  return toClockDate(day, hoursToMinutes(hours, minutes));
}

/** From "A 09:00 10:00". */
export function makeEvent(text: string, fields: Partial<GridEventData> = {}, day = DAY): GridEventData {
  const [name = '', from = '', to = ''] = text.split(' ');
  return {
    uid: name,
    uri: name,
    title: name,
    from: at(from, day),
    to: at(to, day),
    fullDay: false,
    status: AttendeeStatus.ACCEPTED,
    calendar: { uid: 'home', color: '#9EDBFF' },
    ...fields,
  };
}

export function makeEvents(texts: string): GridEventData[] {
  // Splitting an empty text would still give one item, and so an event without a name.
  return texts ? texts.split(', ').map((text) => makeEvent(text)) : [];
}
