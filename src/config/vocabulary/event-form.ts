/** Keys of the form's error map. */
export const EventFormError = {
  DESCRIPTION_LIMIT: 'description_limit',
  TITLE_LIMIT: 'title_limit',
  LOCATION_LIMIT: 'location',
  CALL_URL: 'call_url',
  VIRTUAL_EVENT_EXIST: 'virtual_event_exist',
  CONFROOMS_ERROR: 'confrooms_error',
} as const;
export type EventFormError = (typeof EventFormError)[keyof typeof EventFormError];

/** Sections that the form can hide. */
export const EventFormSection = {
  CONFROOMS: 'confrooms',
  LOCATION: 'location',
  ATTENDEES: 'attendees',
  CALL: 'call',
} as const;
export type EventFormSection = (typeof EventFormSection)[keyof typeof EventFormSection];

export const EventFormVersion = { VERSION_ONE: 1, VERSION_TWO: 2, VERSION_THREE: 3 } as const;
export type EventFormVersion = (typeof EventFormVersion)[keyof typeof EventFormVersion];

/** The field that gets the focus when the form opens. */
export const EventFormFocusField = {
  title: 'title',
  recurrence: 'recurrence',
  dateStart: 'dateStart',
  none: 'none',
} as const;
export type EventFormFocusField = (typeof EventFormFocusField)[keyof typeof EventFormFocusField];

export const FORM_TITLE_TEST_ID = 'form-title';
export const DESCRIPTION_INPUT_TEST_ID = 'description-input';

/** Chips shown before the attendees field is expanded. */
export const ATTENDEE_CHIPS_SHOW_LIMIT = 3;
/** More attendees than this are marked as too many. */
export const ATTENDEES_EXCEEDED_LIMIT = 50;
export const ATTENDEES_PAGE_SIZE = 100;
/** The most that one request loads, and that a create address counts. */
export const ATTENDEES_MAX_FETCH = 1000;
