/*
 * Reports that a calendar was switched on or off, with a coarse label for its kind.
 */
import { CalendarType } from '@/config';
import { EXTENDED_PUBLIC_CALENDARS_ANALYTICS, IS_TOUCH } from '@/config/constants';
import { getVexor } from '@/telemetry/radar';

const KIND_LABELS: Partial<Record<CalendarType, string>> = {
  [CalendarType.LOCKED]: 'imported',
  [CalendarType.SHARED]: 'public',
  [CalendarType.SHARED_BY_TOKEN]: 'public',
  [CalendarType.PERSONAL]: 'personal',
};

/**
 * The plain event goes out first; the detailed one needs the flag and a known type. A holiday
 * calendar with uid "x" is sent as "calendar_x", a type without a label as "notDetected".
 */
export function sendSwitchCalendarStat(uid: string, type: CalendarType | undefined, action: boolean): void {
  getVexor().send('switch_calendar');
  if (!EXTENDED_PUBLIC_CALENDARS_ANALYTICS || !type) return;
  const calendar = type === CalendarType.HOLIDAYS ? `calendar_${uid}` : (KIND_LABELS[type] ?? 'notDetected');
  getVexor().send('click_show_calendar', { dwh: { action, calendar, ...(!IS_TOUCH && { source: 'main' }) } });
}
