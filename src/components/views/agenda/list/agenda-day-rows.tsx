import { memo, type ReactNode, useState } from 'react';
import type { AgendaDayEntry, AgendaRow, TimedRow } from '@/client/agenda-rows';
import { getEventCacheId } from '@/client/graphql';
import { formatMessage } from '@/foundation/messages';
import { ErrorBoundary } from '@/shell/error-boundary';
import { NOTIFY_COMMON_TEXTS } from '@/ui/toasts';
import { messages } from '../messages';
import styles from './agenda.module.css';
import { AgendaBar } from './agenda-bar';
import { AgendaEvent } from './agenda-event';
import { AgendaFullDayEvent } from './agenda-full-day-event';
import { AgendaPastEventsBar } from './agenda-past-events-bar';
import type { RowOptions } from './row-options';

interface AgendaDayRowsProps {
  day: AgendaDayEntry;
  options: RowOptions;
  pastEventBarTestId?: string;
}

function getRowKey({ uid, recurrenceId, calendar }: AgendaRow): string {
  return getEventCacheId({ uid, recurrenceID: recurrenceId, calendar: { uid: calendar } });
}

/** An odd import can put thousands of events into one day. */
const ROWS_AT_ONCE = 100;

/** How often the user has asked a list for more. It outlives the page: the way back to a place needs the rows above it. */
const requests = new Map<string, number>();

function useRowLimit(list: string, atFirst = ROWS_AT_ONCE) {
  const [times, setTimes] = useState(requests.get(list) ?? 0);
  return {
    list,
    limit: atFirst + times * ROWS_AT_ONCE,
    showMore() {
      requests.set(list, times + 1);
      setTimes(times + 1);
    },
  };
}

/** The rows up to the limit, and what brings the next ones. */
function drawRows<T extends AgendaRow>(
  rows: readonly T[],
  { list, limit, showMore }: ReturnType<typeof useRowLimit>,
  drawRow: (row: T, index: number) => ReactNode,
): ReactNode[] {
  const drawn = rows.slice(0, limit).map((row, index) => (
    // What is wrong with one event must not hide the others.
    <ErrorBoundary
      key={getRowKey(row)}
      subject={row}
      fallback={<li className={styles.emptyNote}>{NOTIFY_COMMON_TEXTS.Error}</li>}
    >
      {drawRow(row, index)}
    </ErrorBoundary>
  ));
  if (limit > 0 && rows.length > limit)
    drawn.push(
      <li key={list}>
        <AgendaBar onClick={showMore}>
          {formatMessage(messages.moreEvents, { length: rows.length - limit })}
        </AgendaBar>
      </li>,
    );
  return drawn;
}

export const AgendaDayRows = memo(function AgendaDayRows({
  day,
  options,
  pastEventBarTestId,
}: AgendaDayRowsProps) {
  const { date, isEmpty, isUnknown, isPastEventsVisible, pastEvents, currentAndFutureEvents } = day;
  // A single row takes no more room than the bar would.
  const startsFolded = !isPastEventsVisible && pastEvents.length > 1;
  // A limit of its own, or what is over would push out what is still to come.
  const past = useRowLimit(`past ${date}`, startsFolded ? 0 : ROWS_AT_ONCE);
  const coming = useRowLimit(`coming ${date}`);
  const fullDay = useRowLimit(`full-day ${date}`);
  if (isEmpty)
    return <p className={styles.emptyNote}>{isUnknown ? '…' : formatMessage(messages.emptyText)}</p>;

  const fullDayRows = drawRows(day.fullDayEvents, fullDay, (row, index) => (
    <AgendaFullDayEvent row={row} isFirst={index === 0} options={options} />
  ));
  const drawTimedRow = (isPast: boolean) => (row: TimedRow) => (
    <AgendaEvent row={row} isPast={isPast} options={options} />
  );
  const timedRows = [
    ...drawRows(pastEvents, past, drawTimedRow(true)),
    ...drawRows(currentAndFutureEvents, coming, drawTimedRow(false)),
  ];

  return (
    <>
      {past.limit === 0 && (
        <AgendaPastEventsBar rows={pastEvents} testId={pastEventBarTestId} onClick={past.showMore} />
      )}
      {fullDayRows.length > 0 && <ul className={styles.rows}>{fullDayRows}</ul>}
      {timedRows.length > 0 && <ul className={styles.rows}>{timedRows}</ul>}
    </>
  );
});
