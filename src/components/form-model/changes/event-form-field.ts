/** The fields that two form states are compared by. */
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
} as const;
export type EventFormField = (typeof EventFormField)[keyof typeof EventFormField];

type ChangedFields = readonly EventFormField[];

/** Sent as the event itself; the other fields have mutations of their own. */
const BODY_FIELDS: ChangedFields = [
  'title',
  'from',
  'to',
  'fullDay',
  'recurrence',
  'confrooms',
  'location',
  'description',
  'call',
  'attaches',
  'note',
  'attendeesCanInvite',
];

export const isAnyEventFieldChanged = (changed: ChangedFields) => changed.length > 0;
export const isEventBodyChanged = (changed: ChangedFields) =>
  changed.some((field) => BODY_FIELDS.includes(field));
export const isCalendarChanged = (changed: ChangedFields) => changed.includes('calendar');
export const isRecurrenceChanged = (changed: ChangedFields) => changed.includes('recurrence');
export const isReminderChanged = (changed: ChangedFields) => changed.includes('reminder');
export const isColorChanged = (changed: ChangedFields) => changed.includes('color');
export const isNoteChanged = (changed: ChangedFields) => changed.includes('note');
export const isAttendeesChanged = (changed: ChangedFields) => changed.includes('attendees');
