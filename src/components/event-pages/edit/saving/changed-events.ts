import { pick } from 'es-toolkit';
import {
  type EventFormState,
  type EventSave,
  getLocalStart,
  getWriteTime,
  isIn,
  isRuleFollowing,
  mergeChanges,
  noteSave,
  OpenEvent,
  type OwnSave,
  startWithSeries,
  TIMES,
  toTime,
} from '@/components/form-model';
import { RecurrenceRange } from '@/config';
import { findSubject } from '@/ui/changes';
import { haveOtherTimes, joinKnownHours, moveAlong } from './own-saves';
import { isForOthers } from './send-update';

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
  const event = new OpenEvent(state, joinKnownHours);
  events.add(new WeakRef(event));
  return event;
}

/** What a save has made of a time of its series that was not open for it. */
function followSave({ base, saved }: Pick<OwnSave, 'base' | 'saved'>, time: EventFormState): EventFormState {
  const { uid, calendar } = saved;
  // A newer copy has it, though its answer was lost at first.
  if (getWriteTime(time) > getWriteTime(base)) return { ...time, uid, calendar };
  const own = pick(time, [...TIMES, 'recurrence', 'recurrenceID']);
  const followed = { ...mergeChanges(base, saved, time), ...own, uid, calendar };
  if (!haveOtherTimes(base, saved)) return followed;
  const moved = moveAlong({ base, saved }, time);
  return { ...startWithSeries(followed, getLocalStart(moved)), ...moved };
}

/** A save has changed other times of its series, too: whoever changes one of them goes on from there. */
export function changeOthers(
  sender: OpenEvent,
  { seen: base, recurrenceRange }: EventSave,
  saved: EventFormState,
  sentAt: number,
): void {
  noteSave({ base, saved, sentAt, isForOthers: isForOthers(recurrenceRange) });
  if (!isForOthers(recurrenceRange)) return;
  const { uid, calendar } = saved;
  const isRuleChosen = !isRuleFollowing(base, saved);
  for (const other of listEvents()) {
    const { seen } = other.getEdit();
    const isMeant = recurrenceRange === RecurrenceRange.ALL || toTime(seen) >= toTime(base);
    if (other === sender || !isIn(seen, base) || !isMeant) continue;
    if (other.unanswered) {
      // Nobody knows what the server has of it, only where.
      other.receive((state) => ({ ...state, uid, calendar }));
      continue;
    }
    const takeRule = (state: EventFormState) =>
      isRuleFollowing(seen, state) ? { ...state, recurrence: saved.recurrence } : state;
    if (isRuleChosen) other.restate(takeRule);
    const follow = (time: EventFormState) => followSave({ base, saved }, time);
    const next = follow(other.getEdit().seen);
    other.receive(follow);
    joinKnownHours(other, next);
    other.rebase(next);
  }
}
