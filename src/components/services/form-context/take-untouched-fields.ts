/*
 * Picks, field by field and by deep comparison, what a newer copy of an event may bring into a
 * form that is being edited.
 */
import isEqual from 'fast-deep-equal';
import type { EventFormState } from '@/components/form-model';

/**
 * A field missing from this list is never taken over, and the type does not report the omission.
 */
const COPIED_FIELDS: readonly (keyof EventFormState)[] = [
  'title',
  'from',
  'to',
  'uid',
  'tz',
  'fullDay',
  'calendar',
  'description',
  'attendees',
  'attendeesCount',
  'eventSource',
  'comment',
  'hasConfrooms',
  'confrooms',
  'location',
  'recurrence',
  'recurrenceID',
  'organizer',
  'reminders',
  'call',
  'message',
  'attaches',
  'inviteAttaches',
  'phone',
  'mlData',
  'color',
  'note',
  'attendeesCanInvite',
  'specProject',
  'descType',
];

export type FormStates = Record<'initial' | 'current' | 'incoming', EventFormState>;

/** What a newer copy of the event has changed in the fields that the person has left alone. */
export function takeUntouchedFields({ initial, current, incoming }: FormStates): Partial<EventFormState> {
  // With an initial title "A" and an incoming "B", a current "A" takes "B", while an edited "C"
  // stays.
  const taken = COPIED_FIELDS.filter(
    (field) =>
      field in incoming &&
      isEqual(current[field], initial[field]) &&
      !isEqual(incoming[field], initial[field]),
  );
  return Object.fromEntries(taken.map((field) => [field, incoming[field]]));
}
