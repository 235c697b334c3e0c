/*
 * Tells which fields differ between an initial and a current form state. One table holds a
 * comparison for each field, and both exported functions walk its keys: one collects the names,
 * the other stops at the first difference. The table's type makes the compiler ask for a
 * comparison whenever a field is added.
 */
import isEqual from 'fast-deep-equal';
import { omitTypename } from '@/foundation/plain-data';
import type { EventFormState } from '../event-form-state';
import { getLocalStart } from '../range/date-time-range';
import type { EventFormField } from './event-form-field';
import { isRecurrenceEqual } from './is-recurrence-equal';
import {
  areAttendeesChanged,
  areConfroomsChanged,
  areRemindersChanged,
  isTextChanged,
} from './value-comparisons';

type Comparison = (initial: EventFormState, current: EventFormState) => boolean;

/**
 * The same reference settles it at once; only distinct values are stripped of their typenames and
 * compared in depth.
 */
const differ = (first: unknown, second: unknown) =>
  first !== second && !isEqual(omitTypename(first), omitTypename(second));

/** In the order in which statistics and mutations list the fields. */
const COMPARISONS: Record<EventFormField, Comparison> = {
  from: (a, b) => a.from.getTime() !== b.from.getTime(),
  to: (a, b) => a.to.getTime() !== b.to.getTime(),
  fullDay: (a, b) => a.fullDay !== b.fullDay,
  attendees: (a, b) => areAttendeesChanged(a.attendees, b.attendees),
  reminder: (a, b) => areRemindersChanged(a.reminders, b.reminders),
  color: (a, b) => isTextChanged(a.color, b.color),
  // A new event gets its calendar once the list has loaded, and nobody changed anything by that.
  calendar: (a, b) => a.calendar.uid !== '' && a.calendar.uid !== b.calendar.uid,
  call: (a, b) => isTextChanged(a.call, b.call),
  // Both rules are read against the initial start, so moving an event to another day is not by
  // itself a change of its recurrence.
  recurrence: (a, b) => !isRecurrenceEqual(a.recurrence, b.recurrence, getLocalStart(a)),
  confrooms: (a, b) => areConfroomsChanged(a.confrooms, b.confrooms),
  location: (a, b) => differ(a.location, b.location),
  description: (a, b) => a.description !== b.description,
  title: (a, b) => a.title.trim() !== b.title.trim(),
  attaches: (a, b) => differ(a.attaches, b.attaches),
  // A missing note equals null here, which a deep comparison alone would tell apart.
  note: (a, b) => differ(a.note ?? null, b.note ?? null),
  attendeesCanInvite: (a, b) => a.attendeesCanInvite !== b.attendeesCanInvite,
  organizerRole: (a, b) => a.organizer.role !== b.organizer.role,
};

const FIELDS = Object.keys(COMPARISONS) as EventFormField[];

export function getChangedFormFields(
  initial: EventFormState,
  current: EventFormState,
  leftOut: readonly EventFormField[] = [],
): EventFormField[] {
  return FIELDS.filter((field) => !leftOut.includes(field) && COMPARISONS[field](initial, current));
}

/**
 * Nothing can be left out here, so this may be true where a call above with `leftOut` returns an
 * empty list.
 */
export function hasFormChanges(initial: EventFormState, current: EventFormState): boolean {
  return FIELDS.some((field) => COMPARISONS[field](initial, current));
}
