import { uniqBy } from 'es-toolkit';
import type { ConfroomOverlaps } from '@/booking';
import { ConfroomStatus } from '@/booking/confroom-status';
import type { EventURI } from '@/client/graphql/documents';
import { onRetryTime } from '@/client/network';
import { scopedLocalStorage } from '@/client/user';
import { noop } from '@/foundation/functions';
import { isArray, isNumber, isString, listOf, matchesShape } from '@/foundation/guards';
import { createUuid } from '@/foundation/ids';
import { notifyStack } from '@/ui/toasts';

export interface NewBooking extends EventURI {
  /** Rooms that a series gets on some of its days only. Its form has said so already. */
  partlyTaken: readonly number[];
}

interface Note extends NewBooking {
  id: string;
}

const KEY = 'newBooking';
const SHAPE = { id: isString, uid: isString, calendar: isString, partlyTaken: listOf(isNumber) };

const isNote = (value: unknown): value is Note => matchesShape(value, SHAPE);

function readNotes(): Note[] {
  const notes = scopedLocalStorage.getAsJSON(KEY);
  return isArray(notes) ? notes.filter(isNote) : [];
}

const getKey = ({ uid, calendar, recurrenceID }: EventURI) => [uid, calendar, recurrenceID].join();

/** The form of an event may close before it is known whether that has got its rooms, maybe with its web view. */
export function noteBooking(event: EventURI, shown: ConfroomOverlaps = {}): void {
  const partlyTaken = Object.values(shown).filter(({ status }) => status === ConfroomStatus.PARTIALLY_FREE);
  const note = { ...event, id: createUuid(), partlyTaken: partlyTaken.map(({ confroomId }) => confroomId) };
  scopedLocalStorage.setAsJSON(KEY, uniqBy([note, ...readNotes()], getKey));
}

/** The toasts that tell of lost rooms now, and what they are about. */
const told = new Map<number, NewBooking>();

/** It stays until the person takes it away, or the event needs no other room any more. */
function tellLostRooms(event: NewBooking, loss: string): void {
  for (const [toast, older] of told) if (getKey(older) === getKey(event)) notifyStack.removeNotify(toast);
  const toast = notifyStack.showError({ error: loss, withButton: false, autohide: false });
  told.set(toast, event);
  notifyStack.whenGone(toast, () => told.delete(toast));
}

const asked = new Set<string>();
let stopWaiting = noop;

/** For the page that shows when the form has closed. It never rejects: without an answer it asks again later. */
export async function checkNotedBooking(): Promise<void> {
  stopWaiting();
  const ask = async (event: NewBooking, follow: (loss: string | undefined) => void) => {
    try {
      const planner = await import('./planner/confrooms-booking-planner');
      follow(await planner.describeLostRoomsOf(event));
    } catch {
      stopWaiting();
      stopWaiting = onRetryTime(() => void checkNotedBooking());
    }
  };
  const checkNew = async ({ id, ...event }: Note) => {
    asked.add(id);
    await ask(event, (loss) => {
      if (loss) tellLostRooms(event, loss);
      // Not sooner: the page may end before it knows.
      const others = readNotes().filter((note) => note.id !== id);
      scopedLocalStorage.setAsJSON(KEY, others);
    });
    asked.delete(id);
  };
  // Another room may have been chosen since, or the event been deleted.
  const checkTold = ([toast, event]: [number, NewBooking]) =>
    ask(event, (loss) => {
      if (!loss) notifyStack.removeNotify(toast);
    });
  const notes = readNotes().filter(({ id }) => !asked.has(id));
  await Promise.all([...notes.map(checkNew), ...[...told].map(checkTold)]);
}
