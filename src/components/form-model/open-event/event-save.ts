import { pick } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import { WHOLE_PARTS } from '@/client/models';
import type { RecurrenceRange } from '@/config';
import { hasFormChanges } from '../changes/get-changed-form-fields';
import { areAttendeesChanged } from '../changes/value-comparisons';
import type { EventFormState } from '../event-form-state';
import { type Field, listChangedFields, mergeChanges } from './merge-changes';

/** An open event at one moment. What the person has done is the difference between the two. */
export interface EventEdit {
  /** What stood there before the person changed it; where they changed nothing, the newest copy. */
  seen: EventFormState;
  shown: EventFormState;
}

/**
 * A save that ends without an answer is sent again before the next one, as the same request. If it has arrived, nothing
 * comes of that. Else it is made now: what has changed since is left out of it, and the next save has that.
 */
export interface EventSave extends EventEdit {
  /** What the person answered to the question about the range; absent when nobody asked. */
  recurrenceRange?: RecurrenceRange | null;
  /** A UUID, chosen before the first attempt and kept for every other one at the same save. */
  saveId: string;
  /** Fetches the views' events again even when there is nothing to send. */
  refetchAnyway?: boolean;
  /** The lost one before it. The server may have that one, too. */
  replaced?: EventSave;
}

/** Says where the server finds the event. */
export const PLACE = ['uid', 'calendar', 'recurrenceID'] as const;

const PEOPLE = ['attendees', 'attendeesCount', 'deletedAttendees'] as const;
const SENT_WHOLE = [...WHOLE_PARTS, 'confrooms'] as const;

const leaveOut = (save: EventSave, fields: readonly Field[]): EventSave => ({
  ...save,
  shown: { ...save.shown, ...pick(save.seen, fields) },
});

/** Sends lists and texts as a whole only if they are still what the lost save knew, and finds the event where it is now. */
export function withoutOutdated(lost: EventSave, newest: EventFormState): EventSave {
  // It may have put there itself what stands there now.
  const isKnown = (field: Field) =>
    [lost.seen, lost.shown].some((state) => isEqual(state[field], newest[field]));
  const outdated = SENT_WHOLE.filter((field) => !isKnown(field));
  const seen = { ...lost.seen, ...pick(newest, PLACE) };
  // The same object stands for the same request.
  if (outdated.length === 0 && isEqual(seen, lost.seen)) return lost;
  return { ...lost, seen, shown: mergeChanges(lost.seen, leaveOut(lost, outdated).shown, seen) };
}

/**
 * When the server has nothing of it, nobody is uninvited who was put back since, and no hour is told that nobody wants any
 * more.
 */
export function withoutTakenBack(
  lost: EventSave,
  wanted: EventFormState,
  onServer: EventFormState,
): EventSave {
  const { seen, shown } = lost;
  const hasArrived = hasFormChanges(onServer, mergeChanges(shown, seen, onServer));
  const fields = hasArrived ? [] : listChangedFields(shown, wanted);
  if (!hasArrived && areAttendeesChanged(shown.attendees, wanted.attendees)) fields.push(...PEOPLE);
  return fields.length > 0 ? leaveOut(lost, fields) : lost;
}

/**
 * What stood there before saves without an answer, which may have put it into other times than are meant now: those still have
 * to get it.
 */
export function getSeenBefore(
  { seen, shown }: EventEdit,
  lost: EventSave | undefined,
  range: EventSave['recurrenceRange'],
): EventFormState {
  let before = seen;
  for (let save = lost; save; save = save.replaced)
    if (save.recurrenceRange !== range) before = mergeChanges(save.shown, save.seen, before);
  const people = areAttendeesChanged(seen.attendees, shown.attendees) ? PEOPLE : [];
  return { ...before, ...pick(seen, [...listChangedFields(seen, shown), ...people]) };
}
