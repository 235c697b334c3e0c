import { uniqBy } from 'es-toolkit';
import {
  type AgendaDayEntry,
  type AgendaRow,
  buildFullDayRow,
  buildTimedRow,
  type RowEvent,
} from '@/client/agenda-rows';
import { type CalendarEvent, getDaySpan, takesWholeDay, toListedEvent } from '@/client/models';
import { type CalendarDate, countDays, stepDays } from '@/foundation/dates';
import { getOrCreate } from '@/foundation/functions';
import { formatMessage } from '@/foundation/messages';
import { type ChangeKind, type EventUpdate, getUpdateKey } from './find-updates';
import { messages } from './messages';

/** A change that is on the list. */
export interface ListedUpdate extends EventUpdate {
  /** The event as it is by now, where that is known. The row keeps saying what had changed. */
  latest?: CalendarEvent;
}

type BuildRow<R> = (event: RowEvent, user: { email: string }, day: CalendarDate) => R;

function markRow<R extends AgendaRow>(row: R, [change, ...more]: readonly ChangeKind[]): R {
  const titlePrefix = formatMessage(change && more.length === 0 ? messages[change] : messages.severalChanges);
  const marked = {
    ...row,
    titlePrefix,
    highlighted: true,
    showCallButton: row.showCallButton && !row.showReactButtons,
  };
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
  const days = new Map<CalendarDate, AgendaDayEntry>();
  for (const update of updates) {
    const event = toListedEvent(update.latest ?? update.event);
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

const isCancelled = ({ changes }: ListedUpdate) => changes.includes('cancel');

/** An event that has a row keeps it, unless it has been called off since, or is on again. */
export function addUpdates(listed: readonly ListedUpdate[], found: readonly ListedUpdate[]): ListedUpdate[] {
  const rows = new Map(listed.map((update) => [getUpdateKey(update.event), update]));
  for (const update of found) {
    const key = getUpdateKey(update.event);
    const row = rows.get(key);
    if (!row || isCancelled(row) !== isCancelled(update)) rows.set(key, update);
  }
  return [...rows.values()];
}

/** The answer has no more than the days to come: of an event that is not in it, nothing new is known. */
export function refreshUpdates(
  updates: readonly ListedUpdate[],
  answer: readonly CalendarEvent[],
): ListedUpdate[] {
  const index = new Map(answer.map((event) => [getUpdateKey(event), event]));
  return updates.map((update) => ({
    ...update,
    latest: index.get(getUpdateKey(update.event)) ?? update.latest,
  }));
}

/** An event that is in both is listed once, as the update. */
export function mergeInboxAndUpdatesDays(
  inboxDays: readonly AgendaDayEntry[],
  updatesDays: readonly AgendaDayEntry[],
): AgendaDayEntry[] {
  const allDays = [...updatesDays, ...inboxDays];
  return uniqBy(allDays, ({ date }) => date)
    .map((day) => {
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
