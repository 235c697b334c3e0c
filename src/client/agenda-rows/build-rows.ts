import { isSameDay, lightFormat } from 'date-fns';
import { isFullDayLike } from '@/client/models';
import { Access, AttendeeStatus, CalendarType } from '@/config';
import { formatDayMonth } from '@/config/date-texts';
import { toUserTimezone } from '@/config/user-time';
import { type CalendarDate, getLocalInterval, toCalendarDate } from '@/foundation/dates';
import { avatarUrlBuilder } from '@/ui/avatars';
import type { AgendaRow, AttendeeEdge, AttendeesSummary, FullDayRow, RowEvent, TimedRow } from './agenda-row';

const AGENDA_AVATARS_SHOWN = 1;
/** The user and one guest: that guest is shown, and nobody is left to be counted. */
const AGENDA_AVATARS_ALL_SHOWN_AT = 2;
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
  const { from, to } = getLocalInterval(event);
  return isSameDay(from, now) && to > now;
}

/** `count` is that of all attendees, the user among them; nothing without any. */
export function summarizeAttendees<Person>(
  others: readonly Person[],
  count: number | null | undefined,
  getAvatar: (person: Person) => string,
): AttendeesSummary | null {
  if (!count) return null;
  if (count === AGENDA_AVATARS_ALL_SHOWN_AT) return { avatars: others.map(getAvatar), more: 0 };
  return {
    avatars: others.slice(0, AGENDA_AVATARS_SHOWN).map(getAvatar),
    more: Math.max(0, count - AGENDA_AVATARS_SHOWN),
  };
}

function getOtherEmails(edges: readonly AttendeeEdge[], user: RowUser): string[] {
  return edges.map(({ node }) => node.user.email).filter((email) => email !== user.email);
}

const getAvatar = (email: string) => avatarUrlBuilder.getUrl(email, AGENDA_AVATAR_SIZE);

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
    attendees: summarizeAttendees(
      getOtherEmails(event.attendeesConnection.edges, user),
      event.attendeesCount,
      getAvatar,
    ),
    showCallButton: shouldShowCallButton(event),
    showReactButtons: shouldShowReactButtons(event),
    initialEvent: event,
  };
}

/** The hour, with the day where the hour alone would be taken for a nearer one. */
export function formatRowEnd(event: Pick<RowEvent, 'from' | 'to' | 'fullDay'>): string {
  const time = lightFormat(event.to, TIME_PATTERN);
  return isFullDayLike(event) ? `${formatDayMonth(event.to)} ${time}` : time;
}

/** Says what is true on that day, since each row is read by itself. */
export function buildTimedRow(event: RowEvent, user: RowUser, day: CalendarDate): TimedRow {
  const hasBegunEarlier = toCalendarDate(event.from) < day;
  return {
    ...buildRow(event, user),
    from: hasBegunEarlier ? null : lightFormat(event.from, TIME_PATTERN),
    to: hasBegunEarlier ? lightFormat(event.to, TIME_PATTERN) : formatRowEnd(event),
    color: event.color,
    note: event.note,
  };
}

export function buildFullDayRow(event: RowEvent, user: RowUser): FullDayRow {
  return { ...buildRow(event, user), isBirthday: event.calendar.uid === BIRTHDAYS_CALENDAR_UID };
}
