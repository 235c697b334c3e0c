import type { DisplayEvent, EventCalendar } from '@/client/models';
import type { AttendeeStatus } from '@/config';
import type { CalendarDate } from '@/foundation/dates';
import type { EveryMember } from '@/foundation/plain-data';

/** As much of an event as a row is made of; the inbox asks the server for no more. */
export interface RowEvent
  extends Pick<
      DisplayEvent,
      | 'uid'
      | 'title'
      | 'from'
      | 'to'
      | 'fullDay'
      | 'recurrenceID'
      | 'status'
      | 'call'
      | 'access'
      | 'isVirtual'
      | 'attendeesCount'
    >,
    Partial<Pick<DisplayEvent, 'color' | 'note'>> {
  calendar: Pick<EventCalendar, 'uid' | 'color' | 'type'>;
  location?: { description?: string | null } | null;
  attendeesConnection: { edges: readonly AttendeeEdge[] };
}

export interface AttendeeEdge {
  node: { user: { email: string } };
}

export interface AttendeesSummary {
  /** Addresses of pictures. */
  avatars: string[];
  /** How many are not among the pictures. */
  more: number;
}

/** What a list of changes adds to a row. */
interface RowMarks {
  titlePrefix?: string;
  titleTextStyle?: 'crossedOut';
  highlighted?: boolean;
  isDeleted?: boolean;
}

/** One event on one day of a list. */
export interface AgendaRow extends RowMarks {
  uid: string;
  /** The calendar's uid. */
  calendar: string;
  recurrenceId: RowEvent['recurrenceID'];
  title: string;
  calendarColor: EventCalendar['color'];
  eventStatus: AttendeeStatus;
  isVirtual: RowEvent['isVirtual'];
  isHoliday: boolean;
  call: RowEvent['call'];
  location: string | null;
  attendees: AttendeesSummary | null;
  showCallButton: boolean;
  showReactButtons: boolean;
  initialEvent: RowEvent;
}

export interface TimedRow extends AgendaRow, EveryMember<Pick<RowEvent, 'color' | 'note'>> {
  /** "09:30"; nothing on a day that the event reaches from an earlier one. */
  from: string | null;
  to: string;
}

export interface FullDayRow extends AgendaRow {
  isBirthday: boolean;
}

/** A day of a list, or a run of days without events. */
export interface AgendaDayEntry {
  date: CalendarDate;
  /** The last day of a run. */
  toDate?: CalendarDate;
  isEmpty: boolean;
  /** There may be more events than these. */
  isUnknown?: boolean;
  pastEvents: readonly TimedRow[];
  currentAndFutureEvents: readonly TimedRow[];
  fullDayEvents: readonly FullDayRow[];
  /** Otherwise they start folded. */
  isPastEventsVisible: boolean;
}
