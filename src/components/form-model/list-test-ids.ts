/*
 * Builds the strings by which rendered elements can be looked up, either fixed or put together
 * from an event's title, status, dates or a calendar's uid. Nothing is stored: the same arguments
 * give the same id, so whoever renders and whoever looks up must pass equal values.
 */
import type { AttendeeStatus } from '@/config';
import { formatIsoDayRange, getDayOfWeekOrRelative, type ShownDate } from '@/config/date-texts';
import { toKebabStatus } from '@/ui/text';

export const EVENT_LIST_TEST_IDS = {
  // The title goes in as it is, spaces and capitals included; only the status is converted. Two
  // events with equal title and status share an id.
  ZEBRA: (title: string, status: AttendeeStatus) => `zebra-${title}-${toKebabStatus(status)}`,
  INBOX: (title: string, status: AttendeeStatus) => `inbox-${title}-${toKebabStatus(status)}`,
  INBOX_FULL_DAY: (title: string) => `inbox-fullday-event-${title}`,
  agendaGrid: (start: ShownDate, end?: ShownDate | null) => `agenda-grid-${formatIsoDayRange(start, end)}`,
  INBOX_GRID: 'inbox-grid',
  EMPTY_STATE: 'empty_state',
  FULL_DAY: (title: string) => `agenda-fullday-event-${title}`,
  INBOX_LINK: 'inbox-link',
  PAST_EVENT_BAR: 'agenda-past-event-bar-button',
  agendaHeaderDate: (start: ShownDate, end?: ShownDate | null) =>
    `agenda-header-date-${formatIsoDayRange(start, end)}`,
  // Takes its ending from the displayed wording, so rewording that text changes the id.
  agendaHeaderWeekDay: (date: ShownDate) => `agenda-header-weekday-${getDayOfWeekOrRelative(date)}`,
  UPDATES_EVENT: (title: string, status: AttendeeStatus) => `updates-${title}-${toKebabStatus(status)}`,
  UPDATES_FULL_DAY_EVENT: (title: string) => `updates-fullday-event-${title}`,
  UPDATES_LINK: 'updates-link',
  UPDATES_GRID: 'updates-grid',
  UPDATES_GRID_EMPTY: 'updates-grid-empty',
  VIEW: 'agenda-view',
} as const;

export const TUTORIAL_TEST_IDS = {
  finish: 'finish',
  skip: 'skip',
  tutorial: 'tutorial',
  calendar: (uid: string) => `calendar-${uid}`,
} as const;

export const CALENDAR_SUBSCRIPTION_TEST_IDS = {
  cal_subs: 'cal_subs',
  finish: 'finish',
  skip: 'skip',
  // For uid `a1` this gives `calendar-a1`, just as the tutorial's does; `finish` and `skip`
  // coincide too, so the id alone doesn't tell the two apart.
  calendar: (uid: string) => `calendar-${uid}`,
} as const;
