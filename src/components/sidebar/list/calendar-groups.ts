/*
 * Decides which calendar groups the sidebar lists, what they are called and which of them accept
 * new calendars. The add rule also takes part in the choice of groups, so changing it changes both
 * the buttons and the visible empty groups.
 */
import { type CalendarGroup, groupCalendarsByType, type ListedCalendar } from '@/client/models';
import { CalendarType } from '@/config';
import { ENABLED_CALENDARS_TYPE } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { messages } from '../messages';

/**
 * Formatted once, when the module loads. A type without an entry has an undefined title.
 */
export const CALENDAR_GROUP_TITLES: Partial<Record<CalendarType, string>> = {
  [CalendarType.PERSONAL]: formatMessage(messages.personalGroup),
  [CalendarType.SHARED]: formatMessage(messages.sharedGroup),
  [CalendarType.LOCKED]: formatMessage(messages.lockedGroup),
  [CalendarType.HOLIDAYS]: formatMessage(messages.holidaysGroup),
};

/** Shared calendars come only from other people. */
export function canAddTo(group: CalendarType): boolean {
  return group !== CalendarType.SHARED;
}

/** An empty group stays for the sake of its add button. */
export function getShownGroups(calendars: readonly ListedCalendar[]): CalendarGroup[] {
  // With no calendars in either, PERSONAL stays if its type is enabled, while SHARED goes.
  return (groupCalendarsByType(calendars) ?? []).filter(
    ({ type, list }) => ENABLED_CALENDARS_TYPE.includes(type) && (list.length > 0 || canAddTo(type)),
  );
}
