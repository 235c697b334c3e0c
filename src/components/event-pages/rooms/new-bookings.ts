import { scopedLocalStorage } from '@/client/user';
import type { EventFormState } from '@/components/form-model';
import { noop } from '@/foundation/functions';
import { isArray, isDateText, isObject, matchesShape } from '@/foundation/guards';

type NotedEvent = Omit<EventFormState, 'from' | 'to'> & Record<'from' | 'to', string>;

const KEY = 'newBooking';
const SHAPE = {
  calendar: isObject,
  organizer: isObject,
  from: isDateText,
  to: isDateText,
  confrooms: isArray,
};

const isNoted = (value: unknown): value is NotedEvent => matchesShape(value, SHAPE);

/** The form of a new event closes before it is known whether that has got its rooms, maybe with its web view. */
export function noteBooking(created: EventFormState): void {
  // A series does without its taken dates.
  if (created.confrooms?.length && created.recurrence.freq === 'never')
    scopedLocalStorage.setAsJSON(KEY, created);
}

/** For the page that shows when the form has closed. It never rejects: without an answer there is nothing to tell. */
export async function checkNotedBooking(): Promise<void> {
  const noted = scopedLocalStorage.getAsJSON(KEY);
  scopedLocalStorage.removeItem(KEY);
  if (!isNoted(noted)) return;
  const saved = { ...noted, from: new Date(noted.from), to: new Date(noted.to) };
  await import('./planner/confrooms-booking-planner')
    .then((planner) => planner.tellLostRooms(saved))
    .catch(noop);
}
