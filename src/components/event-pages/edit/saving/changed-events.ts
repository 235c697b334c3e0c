import { pick } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import { OwnWrites } from '@/client/models';
import { type EventFormState, isIn, joinHours, noteMove, OpenEvent, toTime } from '@/components/form-model';
import { findSubject } from '@/ui/changes';

/** All that are open, and those that were left while a save of theirs goes on, or can be tried again. */
const events = new Set<WeakRef<OpenEvent>>();

function listEvents(): OpenEvent[] {
  return [...events].flatMap((reference) => {
    const event = reference.deref();
    if (!event) events.delete(reference);
    return event ?? [];
  });
}

/** The event whose save is on its way or has failed. For each there is one. */
export function findKeptEvent(state: EventFormState): OpenEvent | undefined {
  const isMeant = (subject: unknown): subject is OpenEvent => {
    if (!(subject instanceof OpenEvent)) return false;
    const { seen } = subject.getEdit();
    return isIn(seen, state) && toTime(seen) === toTime(state);
  };
  return findSubject(isMeant);
}

/** For a form. It goes on with what a save has taken along, instead of changing a second copy. */
export function openEventOnce(state: EventFormState): OpenEvent {
  const kept = findKeptEvent(state);
  if (kept) {
    kept.reopen(state);
    return kept;
  }
  const event = new OpenEvent(state, joinHours);
  events.add(new WeakRef(event));
  return event;
}

/** By which a person knows an event. */
const SEEN_FIRST = ['title', 'from', 'to', 'fullDay'] as const;

export const looksLike = (one: EventFormState, other: EventFormState): boolean =>
  isEqual(pick(one, SEEN_FIRST), pick(other, SEEN_FIRST));

/** A save that was on its way when another change began is no news to that. */
export const ownWrites = new OwnWrites();

/** A save has put other times of its series elsewhere, too: whoever changes one of them must find it there. */
export function moveOthers(sender: OpenEvent, base: EventFormState, saved: EventFormState): void {
  const { uid, calendar } = saved;
  noteMove(base, saved);
  for (const other of listEvents()) {
    const { seen } = other.getEdit();
    // Of a series that was split, the earlier times stay where they were.
    const isMoved =
      other !== sender && isIn(seen, base) && (uid === base.uid || toTime(seen) >= toTime(base));
    if (isMoved) other.receive((state) => ({ ...state, uid, calendar }));
  }
}
