import { isSameDay, lightFormat } from 'date-fns';
import { avatarUrlBuilder } from '@/client/avatars';
import { Access, AttendeeStatus, CalendarType } from '@/config';
import { toUserTimezone } from '@/config/user-time';
import { fullDayToLocalDate } from '@/foundation/dates';
import type { AgendaRow, AttendeeEdge, AttendeesSummary, FullDayRow, RowEvent, TimedRow } from './agenda-row';

export const AGENDA_AVATARS_SHOWN = 1;
/** Of two people the other one is everybody. */
export const AGENDA_AVATARS_ALL_SHOWN_AT = 2;
export const AGENDA_AVATAR_SIZE = 28;

const BIRTHDAYS_CALENDAR_UID = 'birthdays';
const TIME_PATTERN = 'HH:mm';

export interface RowUser {
  email: string;
}

const isHoliday = (event: RowEvent) => event.calendar.type === CalendarType.HOLIDAYS;

function shouldShowReactButtons(event: RowEvent): boolean {
  const mayAnswer = event.access === Access.FULL || event.access === Access.WRITE;
  return event.status === AttendeeStatus.NEEDS_ACTION && mayAnswer && !isHoliday(event);
}

function shouldShowCallButton(event: RowEvent): boolean {
  if (!event.call || isHoliday(event)) return false;
  if (event.status === AttendeeStatus.NEEDS_ACTION || event.status === AttendeeStatus.DECLINED) return false;
  // The dates of a shown event are the user's wall clock already: only the present has to be moved there.
  const now = toUserTimezone();
  const toWallClock = (date: Date) => (event.fullDay ? fullDayToLocalDate(date) : date);
  return isSameDay(toWallClock(event.from), now) && toWallClock(event.to) > now;
}

function buildAttendeesSummary(
  edges: readonly AttendeeEdge[],
  count: number | null | undefined,
  user: RowUser,
): AttendeesSummary | null {
  if (!count) return null;
  const others = edges.map(({ node }) => node.user.email).filter((email) => email !== user.email);
  const areAllShown = count === AGENDA_AVATARS_ALL_SHOWN_AT;
  const shown = areAllShown ? others : others.slice(0, AGENDA_AVATARS_SHOWN);
  return {
    more: areAllShown ? 0 : Math.max(0, count - AGENDA_AVATARS_SHOWN),
    avatars: shown.map((email) => avatarUrlBuilder.getUrl(email, AGENDA_AVATAR_SIZE)),
  };
}

function buildRow(event: RowEvent, user: RowUser): AgendaRow {
  return {
    uid: event.uid,
    calendar: event.calendar.uid,
    recurrenceId: event.recurrenceID,
    title: event.title,
    calendarColor: event.calendar.color,
    eventStatus: event.status,
    isVirtual: event.isVirtual,
    isHoliday: isHoliday(event),
    call: event.call,
    location: event.location?.description ?? null,
    attendees: buildAttendeesSummary(event.attendeesConnection.edges, event.attendeesCount, user),
    showCallButton: shouldShowCallButton(event),
    showReactButtons: shouldShowReactButtons(event),
    initialEvent: event,
  };
}

export function buildTimedRow(event: RowEvent, user: RowUser): TimedRow {
  return {
    ...buildRow(event, user),
    fromDate: event.from,
    from: lightFormat(event.from, TIME_PATTERN),
    to: lightFormat(event.to, TIME_PATTERN),
    color: event.color,
    note: event.note,
  };
}

export function buildFullDayRow(event: RowEvent, user: RowUser): FullDayRow {
  return { ...buildRow(event, user), isBirthday: event.calendar.uid === BIRTHDAYS_CALENDAR_UID };
}
