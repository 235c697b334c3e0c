import { uniqWith } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import type { EventURI } from '@/client/graphql/documents';
import { onRetryTime } from '@/client/network';
import { scopedLocalStorage } from '@/client/user';
import { noop } from '@/foundation/functions';
import { isArray, isString, matchesShape } from '@/foundation/guards';

const KEY = 'newBooking';
const SHAPE = { uid: isString, calendar: isString };

const isNoted = (value: unknown): value is EventURI => matchesShape(value, SHAPE);

function takeNotes(): EventURI[] {
  const notes = scopedLocalStorage.getAsJSON(KEY);
  scopedLocalStorage.removeItem(KEY);
  return isArray(notes) ? notes.filter(isNoted) : [];
}

/** The form of an event may close before it is known whether that has got its rooms, maybe with its web view. */
export function noteBooking(event: EventURI): void {
  scopedLocalStorage.setAsJSON(KEY, uniqWith([...takeNotes(), event], isEqual));
}

let stopWaiting = noop;

/** For the page that shows when the form has closed. It never rejects: without an answer it asks again later. */
export async function checkNotedBooking(): Promise<void> {
  stopWaiting();
  const check = async (event: EventURI) => {
    try {
      const planner = await import('./planner/confrooms-booking-planner');
      await planner.tellLostRoomsOf(event);
    } catch {
      noteBooking(event);
      stopWaiting();
      stopWaiting = onRetryTime(() => void checkNotedBooking());
    }
  };
  await Promise.all(takeNotes().map(check));
}
