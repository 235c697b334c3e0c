/*
 * Names the fields by which two form states can differ and answers questions about a list of those
 * that do. The type is taken from the keys of the form state less the accompanying ones, so a key
 * added to the state becomes a compared field unless it is excluded here. 'reminder' and
 * 'organizerRole' are put in by hand, as `reminders` and `organizer` are left out as keys.
 */
import type { EventFormState } from '../event-form-state';

/** What nobody changes by itself: it comes with the event, or goes with another field. */
type AccompanyingMember =
  | 'uid'
  | 'recurrenceID'
  | 'tz'
  | 'descType'
  | 'hasConfrooms'
  | 'bookedRooms'
  | 'attendeesCount'
  | 'hasMoreAttendees'
  | 'deletedAttendees'
  | 'organizer'
  | 'eventSource'
  | 'reminders'
  | 'callStage'
  | 'inviteAttaches'
  | 'message'
  | 'phone'
  | 'updatedAt'
  | 'access'
  | 'mlData'
  | 'specProject'
  | 'comment'
  | 'unansweredAttempts';

/** The fields that two form states are compared by. */
export type EventFormField = Exclude<keyof EventFormState, AccompanyingMember> | 'reminder' | 'organizerRole';
/**
 * `satisfies` rejects a value that is no compared field and keeps the literal types; it does not
 * demand that every field has a constant here.
 */
export const EventFormField = {
  TITLE: 'title',
  FULL_DAY: 'fullDay',
  FROM: 'from',
  TO: 'to',
  RECURRENCE: 'recurrence',
  ATTENDEES: 'attendees',
  CONFROOMS: 'confrooms',
  LOCATION: 'location',
  DESCRIPTION: 'description',
  CALL: 'call',
  CALENDAR: 'calendar',
  REMINDER: 'reminder',
  ATTACHES: 'attaches',
  COLOR: 'color',
  NOTE: 'note',
  ATTENDEES_CAN_INVITE: 'attendeesCanInvite',
  ORGANIZER_ROLE: 'organizerRole',
} as const satisfies Readonly<Record<string, EventFormField>>;

type ChangedFields = readonly EventFormField[];

/** These have mutations of their own; the others are sent as the event itself. */
const SEPARATE_FIELDS: ChangedFields = ['attendees', 'reminder', 'color', 'calendar', 'organizerRole'];

export const isAnyEventFieldChanged = (changed: ChangedFields) => changed.length > 0;
/**
 * One field outside the separate ones is enough: ['color', 'title'] gives true, ['color',
 * 'calendar'] gives false, and so does an empty list.
 */
export const isEventBodyChanged = (changed: ChangedFields) =>
  changed.some((field) => !SEPARATE_FIELDS.includes(field));
export const isCalendarChanged = (changed: ChangedFields) => changed.includes('calendar');
export const isRecurrenceChanged = (changed: ChangedFields) => changed.includes('recurrence');
export const isReminderChanged = (changed: ChangedFields) => changed.includes('reminder');
export const isColorChanged = (changed: ChangedFields) => changed.includes('color');
export const isNoteChanged = (changed: ChangedFields) => changed.includes('note');
export const isAttendeesChanged = (changed: ChangedFields) => changed.includes('attendees');
