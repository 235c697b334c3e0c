import { addDays, compareAsc, isSameDay, startOfDay } from 'date-fns';
import { range, uniqBy, uniqWith } from 'es-toolkit';
import {
  type AgendaDayEntry,
  type AgendaRow,
  buildFullDayRow,
  buildTimedRow,
  type RowEvent,
} from '@/client/agenda-rows';
import {
  type CalendarEvent,
  isFullDayEventOnDate,
  isFullDayLike,
  isInDayEventOnDate,
  toListedEvent,
} from '@/client/models';
import { AttendeeStatus } from '@/config';
import { DAYS_INTERVAL_FOR_UPDATES_PAGE } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { type ChangeKind, type EventUpdate, getUpdateKey } from './find-updates';
import { messages } from './messages';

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

/** On the first day on which the event falls; one that falls on none is left out. */
function addUpdateToDays(days: AgendaDayEntry[], update: EventUpdate, email: string): void {
  const event = toListedEvent(update.event);
  const day = days.find(({ date }) => isFullDayEventOnDate(event, date) || isInDayEventOnDate(event, date));
  if (!day) return;
  day.isEmpty = false;
  if (isFullDayLike(event))
    day.fullDayEvents = [...day.fullDayEvents, markRow(buildFullDayRow(event, { email }), update.changes)];
  else
    day.currentAndFutureEvents = [
      ...day.currentAndFutureEvents,
      markRow(buildTimedRow(event, { email }), update.changes),
    ];
}

export function buildUpdateDays(
  updates: readonly EventUpdate[],
  today: Date,
  email: string,
): AgendaDayEntry[] {
  const days = range(DAYS_INTERVAL_FOR_UPDATES_PAGE + 1).map((offset) => ({
    date: startOfDay(addDays(today, offset)),
    isEmpty: true,
    fullDayEvents: [],
    pastEvents: [],
    currentAndFutureEvents: [],
    isPastEventsVisible: false,
  }));
  for (const update of updates) addUpdateToDays(days, update, email);
  return days.filter(({ isEmpty }) => !isEmpty);
}

export function getListedKeys(days: readonly AgendaDayEntry[]): Set<string> {
  const rows = days.flatMap((day) => [...day.fullDayEvents, ...day.currentAndFutureEvents]);
  return new Set(rows.map((row) => getUpdateKey(row.initialEvent)));
}

/** The rows keep saying what had changed, and show their events as they are now. */
export function refreshUpdateDays(
  days: readonly AgendaDayEntry[],
  index: ReadonlyMap<string, CalendarEvent>,
  email: string,
): AgendaDayEntry[] {
  function refresh<R extends AgendaRow>(row: R, build: (event: RowEvent, user: { email: string }) => R): R {
    const event = index.get(getUpdateKey(row.initialEvent));
    if (!event) return { ...row, eventStatus: AttendeeStatus.DECLINED };
    const { titlePrefix, titleTextStyle, highlighted, showReactButtons, showCallButton } = row;
    return {
      ...build(toListedEvent(event), { email }),
      titlePrefix,
      titleTextStyle,
      highlighted,
      showReactButtons,
      showCallButton,
    };
  }

  return days.map((day) => ({
    ...day,
    fullDayEvents: day.fullDayEvents.map((row) => refresh(row, buildFullDayRow)),
    currentAndFutureEvents: day.currentAndFutureEvents.map((row) => refresh(row, buildTimedRow)),
  }));
}

/** An event that is in both is listed once, as the update. */
export function mergeInboxAndUpdatesDays(
  inboxDays: readonly AgendaDayEntry[],
  updatesDays: readonly AgendaDayEntry[],
): AgendaDayEntry[] {
  const allDays = [...updatesDays, ...inboxDays];
  return uniqWith(allDays, (a, b) => isSameDay(a.date, b.date))
    .map((day) => {
      const sources = allDays.filter(({ date }) => isSameDay(date, day.date));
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
    .sort((a, b) => compareAsc(a.date, b.date));
}
