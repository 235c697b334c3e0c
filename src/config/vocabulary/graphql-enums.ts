/* Values of the API's enumerations, which its schema declares as plain scalars. */

export const DescType = {
  TEXT: 'TEXT',
  HTML: 'HTML',
} as const;
export type DescType = (typeof DescType)[keyof typeof DescType];

export const Access = {
  FULL: 'FULL',
  READ: 'READ',
  WRITE: 'WRITE',
} as const;
export type Access = (typeof Access)[keyof typeof Access];

/** What an invitation to a calendar or a sharing link may give. */
export const AccessInput = {
  READ: 'READ',
  WRITE: 'WRITE',
} as const;
export type AccessInput = (typeof AccessInput)[keyof typeof AccessInput];

export const AttendeeRole = {
  REQUIRED: 'REQUIRED',
  OPTIONAL: 'OPTIONAL',
} as const;
export type AttendeeRole = (typeof AttendeeRole)[keyof typeof AttendeeRole];

export const AttendeeStatus = {
  ACCEPTED: 'ACCEPTED',
  DECLINED: 'DECLINED',
  NEEDS_ACTION: 'NEEDS_ACTION',
  TENTATIVE: 'TENTATIVE',
} as const;
export type AttendeeStatus = (typeof AttendeeStatus)[keyof typeof AttendeeStatus];

/** `LOCKED` is an imported calendar. */
export const CalendarType = {
  HOLIDAYS: 'HOLIDAYS',
  PERSONAL: 'PERSONAL',
  TASKS: 'TASKS',
  SHARED: 'SHARED',
  LOCKED: 'LOCKED',
  SHARED_BY_TOKEN: 'SHARED_BY_TOKEN',
  ML: 'ML',
  FAMILY: 'FAMILY',
} as const;
export type CalendarType = (typeof CalendarType)[keyof typeof CalendarType];

/** The user's own answer to a calendar: tells accepted ones from offered ones. */
export const CalendarStatus = {
  ACCEPTED: 'ACCEPTED',
  DECLINED: 'DECLINED',
  NEEDS_ACTION: 'NEEDS_ACTION',
} as const;
export type CalendarStatus = (typeof CalendarStatus)[keyof typeof CalendarStatus];

/** Where an event was created. */
export const EventSource = {
  CALDAV: 'CALDAV',
  ICS: 'ICS',
  ICS_REQUEST: 'ICS_REQUEST',
  INTRANET: 'INTRANET',
  MONITORING: 'MONITORING',
  SCHEDULE_SHARE: 'SCHEDULE_SHARE',
  SOCIAL_SYNC: 'SOCIAL_SYNC',
  TOUCH: 'TOUCH',
  WEB: 'WEB',
  ML: 'ML',
} as const;
export type EventSource = (typeof EventSource)[keyof typeof EventSource];

/** The answer to an offered calendar. */
export const CalendarReactionStatus = {
  ACCEPT: 'ACCEPT',
  DECLINE: 'DECLINE',
} as const;
export type CalendarReactionStatus = (typeof CalendarReactionStatus)[keyof typeof CalendarReactionStatus];

export const RecurrenceFreq = {
  DAILY: 'DAILY',
  MONTHLY: 'MONTHLY',
  WEEKLY: 'WEEKLY',
  YEARLY: 'YEARLY',
} as const;
export type RecurrenceFreq = (typeof RecurrenceFreq)[keyof typeof RecurrenceFreq];

/** Which occurrences of a series a change touches. */
export const RecurrenceRange = {
  ALL: 'ALL',
  FOLLOWING: 'FOLLOWING',
  ONE: 'ONE',
} as const;
export type RecurrenceRange = (typeof RecurrenceRange)[keyof typeof RecurrenceRange];

/** The members are not the values here: push messages in a browser are "web_push". */
export const ReminderType = {
  zuntal: 'zuntal',
  email: 'email',
  web: 'web_push',
  push: 'push',
  sms: 'sms',
} as const;
export type ReminderType = (typeof ReminderType)[keyof typeof ReminderType];

export const TutorialState = {
  BALLOONS: 'BALLOONS',
  COMPLETED: 'COMPLETED',
  START_SCREEN: 'START_SCREEN',
} as const;
export type TutorialState = (typeof TutorialState)[keyof typeof TutorialState];

export const WeekDayName = {
  FR: 'FR',
  MO: 'MO',
  SA: 'SA',
  SU: 'SU',
  TH: 'TH',
  TU: 'TU',
  WE: 'WE',
} as const;
export type WeekDayName = (typeof WeekDayName)[keyof typeof WeekDayName];
