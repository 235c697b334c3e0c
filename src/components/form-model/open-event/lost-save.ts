import { pick } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import { WHOLE_PARTS } from '@/client/models';
import { hasFormChanges } from '../changes/get-changed-form-fields';
import { areAttendeesChanged } from '../changes/value-comparisons';
import type { EventFormState } from '../event-form-state';
import { type EventEdit, type EventSave, PLACE } from './event-save';
import { type Field, listChangedFields, mergeChanges, mergePeople } from './merge-changes';
import type { OpenEvent } from './open-event';

const PEOPLE = ['attendees', 'attendeesCount', 'deletedAttendees'] as const;
const SENT_WHOLE = [...WHOLE_PARTS, 'confrooms'] as const;

/** What the saves that have ended without an answer were to make of it. */
export function listLost({ unanswered }: OpenEvent): EventFormState[] {
  const lost: EventFormState[] = [];
  for (let save = unanswered; save; save = save.replaced) lost.push(save.shown);
  return lost;
}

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
export function compareLost(openEvent: OpenEvent, onServer: EventFormState): void {
  const { unanswered: lost } = openEvent;
  if (!lost) return;
  const { seen, shown } = lost;
  const { shown: wanted } = openEvent.getKept();
  const hasArrived = hasFormChanges(onServer, mergeChanges(shown, seen, onServer));
  const fields = hasArrived ? [] : listChangedFields(shown, wanted);
  if (!hasArrived && areAttendeesChanged(shown.attendees, wanted.attendees)) fields.push(...PEOPLE);
  if (fields.length > 0) openEvent.unanswered = leaveOut(lost, fields);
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
  return { ...before, ...pick(seen, listChangedFields(seen, shown)), ...mergePeople(shown, seen, before) };
}
