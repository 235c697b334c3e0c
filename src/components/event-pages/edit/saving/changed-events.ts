import type { EventURI } from '@/client/graphql/documents';
import { type EventFormState, OpenEvent } from '@/components/form-model';

/** All that are open, and those that were left while a save of theirs goes on, or can be tried again. */
const events = new Set<WeakRef<OpenEvent>>();

/** The saves that have made a series of its own of the later times. */
const splits: { base: EventFormState; saved: EventFormState }[] = [];

const toTime = ({ recurrenceID }: Pick<EventURI, 'recurrenceID'>) =>
  recurrenceID ? Date.parse(recurrenceID) : 0;

const isIn = (place: EventFormState, { uid, calendar }: EventFormState) =>
  uid === place.uid && calendar.uid === place.calendar.uid;

function listEvents(): OpenEvent[] {
  return [...events].flatMap((reference) => {
    const event = reference.deref();
    if (!event) events.delete(reference);
    return event ?? [];
  });
}

/** The event whose save is on its way or has failed. For each there is one. */
export function findKeptEvent(state: EventFormState): OpenEvent | undefined {
  return listEvents().find((event) => {
    const { seen } = event.getEdit();
    return event.isKept() && isIn(seen, state) && toTime(seen) === toTime(state);
  });
}

/** For a form. It goes on with what a save has taken along, instead of changing a second copy. */
export function openEventOnce(state: EventFormState): OpenEvent {
  const kept = findKeptEvent(state);
  if (kept) {
    kept.reopen(state);
    return kept;
  }
  const event = new OpenEvent(state);
  events.add(new WeakRef(event));
  return event;
}

/** Where a save has put a time that the agenda may still show, and open, by its former name. */
export function findSplitOff(uri: EventURI): EventURI | undefined {
  // The first one that fits: each split leaves the series with earlier times only.
  const split = splits.find(
    ({ base }) => base.uid === uri.uid && base.calendar.uid === uri.calendar && toTime(base) <= toTime(uri),
  );
  return split && { ...uri, uid: split.saved.uid, calendar: split.saved.calendar.uid };
}

/** A save has put other times of its series elsewhere, too: whoever changes one of them must find it there. */
export function moveOthers(sender: OpenEvent, base: EventFormState, saved: EventFormState): void {
  const { uid, calendar } = saved;
  const isSplit = uid !== base.uid;
  if (isSplit) splits.push({ base, saved });
  for (const other of listEvents()) {
    const { seen } = other.getEdit();
    // Of a series that was split, the earlier times stay where they were.
    const isMoved = other !== sender && isIn(base, seen) && (!isSplit || toTime(seen) >= toTime(base));
    if (isMoved) other.receive((state) => ({ ...state, uid, calendar }));
  }
}
