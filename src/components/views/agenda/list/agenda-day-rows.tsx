import { memo, type ReactNode, useState } from 'react';
import type { AgendaDayEntry, AgendaRow } from '@/client/agenda-rows';
import { getEventCacheId } from '@/client/graphql';
import { formatMessage } from '@/foundation/messages';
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

function Rows<T>({ rows, children }: { rows: readonly T[]; children: (row: T, index: number) => ReactNode }) {
  const [limit, setLimit] = useState(ROWS_AT_ONCE);
  if (!rows.length) return null;
  return (
    <>
      <ul className={styles.rows}>{rows.slice(0, limit).map(children)}</ul>
      {rows.length > limit && (
        <AgendaBar onClick={() => setLimit(limit + ROWS_AT_ONCE)}>
          {formatMessage(messages.moreEvents, { length: rows.length - limit })}
        </AgendaBar>
      )}
    </>
  );
}

export const AgendaDayRows = memo(function AgendaDayRows({
  day,
  options,
  pastEventBarTestId,
}: AgendaDayRowsProps) {
  const { isEmpty, isUnknown, isPastEventsVisible, pastEvents, currentAndFutureEvents, fullDayEvents } = day;
  const [isUnfolded, setIsUnfolded] = useState(false);
  if (isUnfolded && isPastEventsVisible) setIsUnfolded(false);
  if (isEmpty)
    return <p className={styles.emptyNote}>{isUnknown ? '…' : formatMessage(messages.emptyText)}</p>;

  // A single row takes no more room than the bar would.
  const isFolded = !isPastEventsVisible && !isUnfolded && pastEvents.length > 1;
  const shownPast = isFolded ? [] : pastEvents;
  const timedRows = [...shownPast, ...currentAndFutureEvents];

  return (
    <>
      {isFolded && (
        <AgendaPastEventsBar
          rows={pastEvents}
          testId={pastEventBarTestId}
          onClick={() => setIsUnfolded(true)}
        />
      )}
      <Rows rows={fullDayEvents}>
        {(row, index) => (
          <AgendaFullDayEvent key={getRowKey(row)} row={row} isFirst={index === 0} options={options} />
        )}
      </Rows>
      <Rows rows={timedRows}>
        {(row, index) => (
          <AgendaEvent key={getRowKey(row)} row={row} isPast={index < shownPast.length} options={options} />
        )}
      </Rows>
    </>
  );
});
