/*
 * Reports to the analytics service how calendars are used. Clicks on holiday events and the counts
 * of shown and hidden calendars go out only while the extended analytics flag is on; the promo and
 * sharing link reports do not depend on it. `sendEnabledCalendarsStats` splits the list by
 * visibility and has `countByKind` turn each half into numbers.
 */
import { CalendarType } from '@/config';
import { EXTENDED_PUBLIC_CALENDARS_ANALYTICS, IS_TOUCH } from '@/config/constants';
import { getVexor } from '@/telemetry/radar';
import { sendSwitchCalendarStat } from '@/ui/state';
import type { ListedCalendar } from './calendar';
import { getHolidayCalendarUids } from './calendar-rules';

type CountedCalendar = Pick<ListedCalendar, 'uid' | 'type'>;

export const CalendarsPageMode = {
  TUTORIAL: 'tutorial',
  MAIN: 'main',
} as const;
export type CalendarsPageMode = (typeof CalendarsPageMode)[keyof typeof CalendarsPageMode];

export function sendInterestingEventClickStat(
  calendarUid: string,
  holidayOrType: boolean | CalendarType | undefined,
  view: string,
): void {
  // Callers pass either a ready answer or the calendar's type; false, undefined and other types
  // all send nothing.
  const isHoliday = holidayOrType === true || holidayOrType === CalendarType.HOLIDAYS;
  if (!EXTENDED_PUBLIC_CALENDARS_ANALYTICS || !isHoliday) return;
  getVexor().send('interesting_calendar_event_click', { dwh: { view, calendar: `calendar_${calendarUid}` } });
}

export function sendEnabledCalendarsStats(
  calendars: readonly CountedCalendar[],
  hiddenUids: readonly string[],
): void {
  // An empty list sends nothing, but a list with nothing hidden still sends both reports, the
  // second with zero counts.
  if (!EXTENDED_PUBLIC_CALENDARS_ANALYTICS || calendars.length === 0) return;
  const isHidden = ({ uid }: CountedCalendar) => hiddenUids.includes(uid);
  getVexor().send('enabled_calendars', {
    dwh: countByKind(calendars.filter((calendar) => !isHidden(calendar))),
  });
  getVexor().send('disabled_calendars', { dwh: countByKind(calendars.filter(isHidden)) });
}

function countByKind(calendars: readonly CountedCalendar[]): Record<string, unknown> {
  // Two HOLIDAYS and one PERSONAL give `cnt_calendar` 2 and `cnt_personal` 1. Types not named
  // below, such as TASKS, are left out of the counts.
  const count = (...types: CalendarType[]) => calendars.filter(({ type }) => types.includes(type)).length;
  return {
    cnt_calendar: count(CalendarType.HOLIDAYS),
    cnt_imported: count(CalendarType.LOCKED),
    cnt_public: count(CalendarType.SHARED, CalendarType.SHARED_BY_TOKEN),
    cnt_personal: count(CalendarType.PERSONAL),
    calendar: getHolidayCalendarUids(calendars).map((uid) => `calendar_${uid}`),
  };
}

function sendPromoStat(name: string): void {
  // Touch devices send the name alone, without a source.
  getVexor().send(name, IS_TOUCH ? undefined : { dwh: { source: CalendarsPageMode.MAIN } });
}

export const sendEmptyStatePromoShownStat = (): void => sendPromoStat('show_empty_state_promo');
export const sendEmptyStatePromoAddStat = (): void => sendPromoStat('add_calendar_empty_state_promo');
export const sendEmptyStatePromoCloseStat = (): void => sendPromoStat('close_empty_state_promo');
export const sendSharingLinkIconClickStat = (): void => getVexor().send('click_icon_sharing_link');

/** @public */
export const calendarAnalytics = {
  sendSwitchCalendarStat,
  sendInterestingEventClickStat,
  sendEnabledCalendarsStats,
  sendEmptyStatePromoShownStat,
  sendEmptyStatePromoAddStat,
  sendEmptyStatePromoCloseStat,
  sendSharingLinkIconClickStat,
};
