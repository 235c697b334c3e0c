/*
 * Turns the listed updates into agenda days with marked rows, and merges those days with the
 * inbox's. Each update is placed on a day, built by the full-day or the timed row builder, and
 * then marked with what has changed. The merge goes by date first and by update key within each
 * list of rows, and relies on the updates coming first.
 */
import { uniqBy } from 'es-toolkit';
import {
  type AgendaDayEntry,
  type AgendaRow,
  buildFullDayRow,
  buildTimedRow,
  type RowEvent,
} from '@/client/agenda-rows';
import { getDaySpan, takesWholeDay, toListedEvent } from '@/client/models';
import { type CalendarDate, countDays, stepDays } from '@/foundation/dates';
import { getOrCreate } from '@/foundation/functions';
import { formatMessage } from '@/foundation/messages';
import { type ChangeKind, getUpdateKey } from './find-updates';
import type { ListedUpdate } from './listed-updates';
import { messages } from './messages';

type BuildRow<R> = (event: RowEvent, user: { email: string }, day: CalendarDate) => R;

function markRow<R extends AgendaRow>(row: R, [change, ...more]: readonly ChangeKind[]): R {
  // A single change has its own title. Two, such as a new time and a new call, share the general
  // one, as would an empty list.
  const titlePrefix = formatMessage(change && more.length === 0 ? messages[change] : messages.severalChanges);
  // The call button gives way to the answer buttons, so a row does not show both.
  const marked = {
    ...row,
    titlePrefix,
    highlighted: true,
    showCallButton: row.showCallButton && !row.showReactButtons,
  };
  // A cancelled event can be neither answered nor joined, so both buttons go, whatever the builder
  // has set.
  if (change !== 'cancel') return marked;
  return {
    ...marked,
    showReactButtons: false,
    showCallButton: false,
    titleTextStyle: 'crossedOut',
    isDeleted: true,
  };
}

function buildUpdateRow<R extends AgendaRow>(
  update: ListedUpdate,
  build: BuildRow<R>,
  email: string,
  day: CalendarDate,
): R {
  const row = markRow(build(toListedEvent(update.event), { email }, day), update.changes);
  // With a later state known, the content comes from it, while the title, highlight and buttons
  // stay as they were told. An event that is answered from the list thus keeps its mark and its
  // answer buttons.
  if (!update.latest) return row;
  const { titlePrefix, titleTextStyle, highlighted, showReactButtons, showCallButton } = row;
  return {
    ...build(toListedEvent(update.latest), { email }, day),
    titlePrefix,
    titleTextStyle,
    highlighted,
    showReactButtons,
    showCallButton,
  };
}

/** Each on the event's first day that is not over. A moved one may lie beyond the days that are asked for. */
export function buildUpdateDays(
  updates: readonly ListedUpdate[],
  today: CalendarDate,
  email: string,
): AgendaDayEntry[] {
  // The entries are filled in place: the first update of a date creates its day, and later ones
  // add their rows to it.
  const days = new Map<CalendarDate, AgendaDayEntry>();
  for (const update of updates) {
    const event = toListedEvent(update.latest ?? update.event);
    // Both ends are counted in days from today. A span from -1 to 1 is put on today, one from 3 to
    // 4 three days ahead, and one that ended at -1 is left out.
    const { from, to } = getDaySpan(event, today);
    if (to < 0) continue;
    const date = stepDays(today, Math.max(from, 0));
    const day = getOrCreate(days, date, () => ({
      date,
      isEmpty: false,
      fullDayEvents: [],
      pastEvents: [],
      currentAndFutureEvents: [],
      isPastEventsVisible: false,
    }));
    if (takesWholeDay(event, date))
      day.fullDayEvents = [...day.fullDayEvents, buildUpdateRow(update, buildFullDayRow, email, date)];
    else
      day.currentAndFutureEvents = [
        ...day.currentAndFutureEvents,
        buildUpdateRow(update, buildTimedRow, email, date),
      ];
  }
  return [...days.values()];
}

/** An event that is in both is listed once, as the update. */
export function mergeInboxAndUpdatesDays(
  inboxDays: readonly AgendaDayEntry[],
  updatesDays: readonly AgendaDayEntry[],
): AgendaDayEntry[] {
  // Updates go first because uniqBy keeps the first of equals: the marked row wins over the plain
  // one from the inbox.
  const allDays = [...updatesDays, ...inboxDays];
  return uniqBy(allDays, ({ date }) => date)
    .map((day) => {
      // At most one day from each side when neither list repeats a date. What is not joined below,
      // such as the visibility of past events, comes from the first of them.
      const sources = allDays.filter(({ date }) => date === day.date);
      const join = <R extends AgendaRow>(getRows: (source: AgendaDayEntry) => readonly R[]) =>
        uniqBy(sources.flatMap(getRows), (row) => getUpdateKey(row.initialEvent));
      return {
        ...day,
        isEmpty: sources.every(({ isEmpty }) => isEmpty),
        fullDayEvents: join((source) => source.fullDayEvents),
        pastEvents: join((source) => source.pastEvents),
        currentAndFutureEvents: join((source) => source.currentAndFutureEvents),
      };
    })
    .sort((a, b) => countDays(b.date, a.date));
}
