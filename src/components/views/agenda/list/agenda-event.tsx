/*
 * Draws a row that has a time, filling the shared row frame with its time column, details and
 * click handler. It is memoized, so it is drawn again when `row`, `isPast` or the identity of
 * `options` changes.
 */
import { memo } from 'react';
import type { TimedRow } from '@/client/agenda-rows';
import { AgendaTime } from '@/components/controls';
import { formatMessage } from '@/foundation/messages';
import { startOpenFormEdit } from '@/telemetry/keeper';
import { messages } from '../messages';
import { RowFrame } from './row-frame';
import type { RowOptions } from './row-options';
import { getPlaceText } from './row-texts';

interface AgendaEventProps {
  row: TimedRow;
  isPast: boolean;
  options: RowOptions;
}

export const AgendaEvent = memo(function AgendaEvent({ row, isPast, options }: AgendaEventProps) {
  // With a start, the time column shows it and this text opens the details. Without one, this text
  // moves to the time column and the details keep just the place, so it never appears twice.
  const until = formatMessage(messages.until, { to: row.to });
  return (
    <RowFrame
      row={row}
      options={options}
      isPast={isPast}
      testId={options.eventTestId(row)}
      time={
        <AgendaTime
          time={row.from ?? until}
          calendarColor={row.calendarColor}
          eventStatus={row.eventStatus}
          eventColor={row.color}
          isPast={isPast}
        />
      }
      details={[row.from && until, getPlaceText(row)].filter(Boolean).join(' ')}
      onClick={(event) => {
        startOpenFormEdit();
        options.onEventClick(row, event);
      }}
    />
  );
});
