/** The rows that the short form may hide. */
export const FIELD_GROUPS = [
  'reminders',
  'call',
  'location',
  'attendees',
  'formCalendars',
  'attaches',
  'description',
] as const;
export type FieldGroup = (typeof FIELD_GROUPS)[number];
