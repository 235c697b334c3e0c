import { pick } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import { mergeWhole, WHOLE_LISTS } from '@/client/models';
import { mergeList } from '@/foundation/plain-data';
import { normalizeEmail } from '@/foundation/text';
import type { EventFormState } from '../event-form-state';
import { withFollowingRule } from '../follow-start';

export type Field = keyof EventFormState;

/**
 * Values that only make sense together. A start from here and an end from there make an event that nobody wanted. Any
 * other field stands for itself.
 */
const GROUPS: readonly (readonly Field[])[] = [
  ['from', 'to', 'fullDay', 'tz', 'recurrence'],
  ['description', 'descType'],
  ['call', 'callStage'],
];

/** Of these each item goes its own way. */
const LISTS: readonly Field[] = [
  ...WHOLE_LISTS,
  'attendees',
  'attendeesCount',
  'deletedAttendees',
  'confrooms',
];

export const getGroup = (field: Field): readonly Field[] =>
  GROUPS.find((group) => group.includes(field)) ?? [field];

/** The rule of a series comes later than the time that is open. */
export const lacksRule = ({ recurrenceID, recurrence }: EventFormState): boolean =>
  Boolean(recurrenceID) && recurrence.freq === 'never';

/** The fields that somebody has changed, with those that belong to them. Lists are not among them. */
export function listChangedFields(before: EventFormState, after: EventFormState): Field[] {
  const isChanged = (field: Field) =>
    // The calendar's own title and colour are not the event's.
    field === 'calendar' ? before.calendar.uid !== after.calendar.uid : !isEqual(before[field], after[field]);
  const fields = Object.keys(after) as Field[];
  return fields.filter((field) => !LISTS.includes(field) && getGroup(field).some(isChanged));
}

type People = Pick<EventFormState, 'attendees' | 'attendeesCount' | 'deletedAttendees'>;

/** What was done to the guests between `before` and `mine`, done to those of `theirs`. */
export const mergePeople = (before: People, mine: People, theirs: People): People => ({
  attendees: mergeList(before.attendees, mine.attendees, theirs.attendees, {
    getKey: ({ email }) => normalizeEmail(email),
    // Whether somebody is free at that hour is no change of the event.
    isSame: (first, second) => first.role === second.role && first.isReInvited === second.isReInvited,
  }),
  attendeesCount: theirs.attendeesCount + mine.attendeesCount - before.attendeesCount,
  deletedAttendees: mergeList(before.deletedAttendees, mine.deletedAttendees, theirs.deletedAttendees, {
    getKey: normalizeEmail,
  }),
});

/**
 * The event of `theirs` with everything done to it that was done between `before` and `mine`. Nothing is a mixture: of
 * values that belong together, one side's are taken, and of lists and texts each item and line goes its own way.
 */
export function mergeChanges(
  before: EventFormState,
  mine: EventFormState,
  theirs: EventFormState,
): EventFormState {
  if (before === mine) return theirs;
  let merged = {
    ...theirs,
    ...pick(mine, listChangedFields(before, mine)),
    ...mergeWhole(before, mine, theirs),
  };
  // Whoever has moved the event before its rule came has not chosen to do without one.
  if (lacksRule(before) && lacksRule(mine))
    merged = withFollowingRule(theirs, theirs, { ...merged, recurrence: theirs.recurrence });
  Object.assign(merged, mergePeople(before, mine, theirs));
  // No list is not an empty list: it leaves the rooms to who knows them.
  if (!isEqual(before.confrooms, mine.confrooms)) {
    merged.confrooms =
      mine.confrooms &&
      mergeList(before.confrooms ?? [], mine.confrooms, theirs.confrooms ?? [], { getKey: String });
  }
  return merged;
}

/**
 * The newer copy, but where the person has changed a value, what stood there when they did. Only where the event is, is
 * never a matter of what somebody saw.
 */
export function keepSeen(
  seen: EventFormState,
  changed: readonly EventFormState[],
  newer: EventFormState,
): EventFormState {
  const fields = changed.flatMap((state) => listChangedFields(seen, state));
  return { ...newer, ...pick(seen, fields), calendar: newer.calendar };
}
