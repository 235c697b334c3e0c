import { CalendarType } from './graphql-enums';

/** How lists and statistics group calendars. */
export const CalendarKind = {
  SUBSCRIBED: 'subscribed',
  PERSONAL: 'personal',
  COMMON: 'common',
  IMPORT: 'import',
  ML: 'ml',
} as const;
export type CalendarKind = (typeof CalendarKind)[keyof typeof CalendarKind];

export const CALENDAR_KIND_BY_TYPE: Readonly<Record<CalendarType, CalendarKind>> = {
  [CalendarType.HOLIDAYS]: CalendarKind.SUBSCRIBED,
  [CalendarType.PERSONAL]: CalendarKind.PERSONAL,
  [CalendarType.TASKS]: CalendarKind.PERSONAL,
  [CalendarType.FAMILY]: CalendarKind.COMMON,
  [CalendarType.SHARED]: CalendarKind.COMMON,
  [CalendarType.SHARED_BY_TOKEN]: CalendarKind.COMMON,
  [CalendarType.LOCKED]: CalendarKind.IMPORT,
  [CalendarType.ML]: CalendarKind.ML,
};

/** Stands for the tasks calendar before the user has a real one. */
export const NEW_TASKS_CALENDAR_UID = 'new-tasks-calendar';
