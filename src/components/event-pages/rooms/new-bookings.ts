import { uniqBy } from 'es-toolkit';
import type { ConfroomOverlaps } from '@/booking';
import { ConfroomStatus } from '@/booking/confroom-status';
import type { EventURI } from '@/client/graphql/documents';
import { onRetryTime } from '@/client/network';
import { scopedLocalStorage } from '@/client/user';
import { noop } from '@/foundation/functions';
import { isArray, isNumber, isString, listOf, matchesShape } from '@/foundation/guards';

export interface NewBooking extends EventURI {
  /** Rooms that a series gets on some of its days only. Its form has said so already. */
  partlyTaken: readonly number[];
}

const KEY = 'newBooking';
const SHAPE = { uid: isString, calendar: isString, partlyTaken: listOf(isNumber) };

const isNoted = (value: unknown): value is NewBooking => matchesShape(value, SHAPE);

function takeNotes(): NewBooking[] {
  const notes = scopedLocalStorage.getAsJSON(KEY);
  scopedLocalStorage.removeItem(KEY);
  return isArray(notes) ? notes.filter(isNoted) : [];
}

function keepNote(event: NewBooking): void {
  const getKey = ({ uid, calendar, recurrenceID }: EventURI) => [uid, calendar, recurrenceID].join();
  scopedLocalStorage.setAsJSON(KEY, uniqBy([event, ...takeNotes()], getKey));
}

/** The form of an event may close before it is known whether that has got its rooms, maybe with its web view. */
export function noteBooking(event: EventURI, shown: ConfroomOverlaps = {}): void {
  const partlyTaken = Object.values(shown).filter(({ status }) => status === ConfroomStatus.PARTIALLY_FREE);
  keepNote({ ...event, partlyTaken: partlyTaken.map(({ confroomId }) => confroomId) });
}

let stopWaiting = noop;

/** For the page that shows when the form has closed. It never rejects: without an answer it asks again later. */
export async function checkNotedBooking(): Promise<void> {
  stopWaiting();
  const check = async (event: NewBooking) => {
    try {
      const planner = await import('./planner/confrooms-booking-planner');
      await planner.tellLostRoomsOf(event);
    } catch {
      keepNote(event);
      stopWaiting();
      stopWaiting = onRetryTime(() => void checkNotedBooking());
    }
  };
  await Promise.all(takeNotes().map(check));
}
