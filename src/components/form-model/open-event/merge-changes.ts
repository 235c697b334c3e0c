import { pick } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import { mergeLines } from '@/client/models';
import { normalizeEmail } from '@/foundation/text';
import type { EventFormState } from '../event-form-state';
import { withFollowingRule } from '../follow-start';

type Field = keyof EventFormState;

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
  'attaches',
  'attendees',
  'attendeesCount',
  'deletedAttendees',
  'reminders',
  'confrooms',
];

/** The rule of a series comes later than the time that is open. */
export const lacksRule = ({ recurrenceID, recurrence }: EventFormState): boolean =>
  Boolean(recurrenceID) && recurrence.freq === 'never';

/** The fields that somebody has changed, with those that belong to them. Lists are not among them. */
export function listChangedFields(before: EventFormState, after: EventFormState): Field[] {
  const isChanged = (field: Field) =>
    // The calendar's own title and colour are not the event's.
    field === 'calendar' ? before.calendar.uid !== after.calendar.uid : !isEqual(before[field], after[field]);
  const fields = Object.keys(after) as Field[];
  return fields.filter(
    (field) =>
      !LISTS.includes(field) && (GROUPS.find((group) => group.includes(field)) ?? [field]).some(isChanged),
  );
}

/** Tells the files of an event apart. Two may have one name. */
export function getFileKey({ shareID, url, filename }: EventFormState['attaches'][number]): string {
  return shareID || url || filename;
}

interface List<Item> {
  getKey: (item: Item) => string;
  isSame?: (first: Item, second: Item) => boolean;
}

/** The same item may stand in a list twice. */
function byKey<Item>(items: readonly Item[], getKey: (item: Item) => string): Map<string, Item> {
  const map = new Map<string, Item>();
  for (const item of items) {
    let key = getKey(item);
    while (map.has(key)) key += '+';
    map.set(key, item);
  }
  return map;
}

/** What was added, taken out or changed between `before` and `mine`, done to `theirs`. */
function mergeList<Item>(
  before: readonly Item[],
  mine: readonly Item[],
  theirs: readonly Item[],
  { getKey, isSame = isEqual }: List<Item>,
): readonly Item[] {
  const [known, own, other] = [byKey(before, getKey), byKey(mine, getKey), byKey(theirs, getKey)];
  const isChangedHere = (key: string, item: Item) => {
    const old = known.get(key);
    return old !== undefined && !isSame(old, item);
  };
  const isUntouched =
    own.size === known.size && [...own].every(([key, item]) => known.has(key) && !isChangedHere(key, item));
  if (isUntouched) return theirs;

  // In the order that the person sees.
  const kept = [...own].flatMap(([key, item]) => {
    const current = other.get(key);
    if (current !== undefined) return isChangedHere(key, item) ? item : current;
    return known.has(key) ? [] : item;
  });
  const arrived = [...other].flatMap(([key, item]) => (own.has(key) || known.has(key) ? [] : item));
  return [...kept, ...arrived];
}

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
  let merged = { ...theirs, ...pick(mine, listChangedFields(before, mine)) };
  // Whoever has moved the event before its rule came has not chosen to do without one.
  if (lacksRule(before) && lacksRule(mine))
    merged = withFollowingRule(theirs, theirs, { ...merged, recurrence: theirs.recurrence });
  merged.description = mergeLines(before.description, mine.description, theirs.description);
  merged.attaches = mergeList(before.attaches, mine.attaches, theirs.attaches, {
    getKey: getFileKey,
  });
  merged.attendees = mergeList(before.attendees, mine.attendees, theirs.attendees, {
    getKey: ({ email }) => normalizeEmail(email),
    // Whether somebody is free at that hour is no change of the event.
    isSame: (first, second) => first.role === second.role && first.isReInvited === second.isReInvited,
  });
  merged.attendeesCount = theirs.attendeesCount + mine.attendeesCount - before.attendeesCount;
  merged.deletedAttendees = mergeList(
    before.deletedAttendees,
    mine.deletedAttendees,
    theirs.deletedAttendees,
    { getKey: normalizeEmail },
  );
  // No list is not an empty list: it leaves the choice to the calendar, and the rooms to who knows them.
  if (!isEqual(before.reminders, mine.reminders)) {
    const reminders = mergeList(before.reminders ?? [], mine.reminders ?? [], theirs.reminders ?? [], {
      getKey: ({ type, interval }) => `${type} ${interval}`,
    });
    merged.reminders = mine.reminders || reminders.length > 0 ? reminders : undefined;
  }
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
export function keepSeen(seen: EventFormState, shown: EventFormState, newer: EventFormState): EventFormState {
  return { ...newer, ...pick(seen, listChangedFields(seen, shown)), calendar: newer.calendar };
}
