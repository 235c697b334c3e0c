import { memo, useState } from 'react';
import type { AgendaDayEntry, AgendaRow } from '@/client/agenda-rows';
import { getEventCacheId } from '@/client/graphql';
import { formatMessage } from '@/foundation/messages';
import { messages } from '../messages';
import styles from './agenda.module.css';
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
      {fullDayEvents.length > 0 && (
        <ul className={styles.rows}>
          {fullDayEvents.map((row, index) => (
            <AgendaFullDayEvent key={getRowKey(row)} row={row} isFirst={index === 0} options={options} />
          ))}
        </ul>
      )}
      {timedRows.length > 0 && (
        <ul className={styles.rows}>
          {timedRows.map((row, index) => (
            <AgendaEvent key={getRowKey(row)} row={row} isPast={index < shownPast.length} options={options} />
          ))}
        </ul>
      )}
    </>
  );
});
