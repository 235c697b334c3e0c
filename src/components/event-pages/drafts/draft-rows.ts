import { closestTo, startOfDay } from 'date-fns';
import { groupBy, partition, sortBy } from 'es-toolkit';
import { type AttendeesSummary, formatRowEnd, summarizeAttendees } from '@/client/agenda-rows';
import { formatTime, getLocalStart } from '@/components/form-model';
import type { EventDraft } from '@/components/form-services';
import { toIsoDate } from '@/foundation/dates';

export type DatedDraft = Omit<EventDraft, 'from' | 'to'> & {
  from: Date;
  to: Date;
  /** The start as a local date, also of a full-day draft. */
  fromDate: Date;
};

export interface DraftRow {
  title: string;
  call: string;
  calendar: string;
  calendarColor: string;
  color: string;
  fromDate: Date;
  from: string;
  to: string;
  attendees: AttendeesSummary | null;
  initialEvent: DatedDraft;
}

export type DraftsOfDay = [timed: DraftRow[], fullDay: DraftRow[]];

export function withDates(draft: EventDraft): DatedDraft {
  const range = { from: new Date(draft.from), to: new Date(draft.to), fullDay: draft.fullDay };
  return { ...draft, ...range, fromDate: getLocalStart(range) };
}

function toDraftRow(draft: DatedDraft, userEmail: string): DraftRow {
  const { title, call, calendar, color, fromDate } = draft;
  const others = draft.attendees.filter(({ email }) => email !== userEmail);
  return {
    title,
    call,
    calendar: calendar.uid,
    calendarColor: calendar.color,
    color,
    fromDate,
    from: formatTime(draft.from),
    to: formatRowEnd(draft),
    attendees: summarizeAttendees(others, draft.attendeesCount, ({ avatar }) => avatar),
    initialEvent: draft,
  };
}

/** Days and the rows within them from earlier to later. */
export function groupDraftsByDay(drafts: readonly DatedDraft[], userEmail: string): DraftsOfDay[] {
  const rows = sortBy(drafts, [({ fromDate }) => fromDate.getTime()]).map((draft) =>
    toDraftRow(draft, userEmail),
  );
  const days = Object.values(groupBy(rows, ({ fromDate }) => toIsoDate(fromDate)));
  return days.map((day) => partition(day, ({ initialEvent }) => !initialEvent.fullDay));
}

/** The day at which the list opens, as its date string. */
export function findNearestDay(drafts: readonly DatedDraft[], now: Date): string | null {
  const days = drafts.map(({ fromDate }) => startOfDay(fromDate));
  // From midnight too: after noon, tomorrow's midnight is nearer to the hour than today's.
  return closestTo(startOfDay(now), days)?.toDateString() ?? null;
}
