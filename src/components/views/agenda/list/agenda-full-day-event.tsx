/*
 * Draws a full-day row in the shared row frame, with a mark in the place where a timed row has its
 * hour. Birthdays also get a cake icon and a text before the title. Like the timed row it is
 * memoized, so `options` should keep its identity between renders.
 */
import { memo } from 'react';
import type { FullDayRow } from '@/client/agenda-rows';
import { AgendaFullDayMark } from '@/components/controls';
import { getEventStatusTextColor } from '@/components/event-colors';
import { AttendeeStatus } from '@/config';
import { CALENDAR_DEFAULT_COLOR } from '@/config/constants';
import { formatMessage, NBSP } from '@/foundation/messages';
import { Icon24Cake } from '@/kit/icons';
import { useAppearance } from '@/ui/theme';
import { messages } from '../messages';
import styles from './row.module.css';
import { RowFrame } from './row-frame';
import type { RowOptions } from './row-options';
import { getPlaceText } from './row-texts';

interface AgendaFullDayEventProps {
  row: FullDayRow;
  /**
   * The list passes true for index 0; later rows have their mark flagged as repeated.
   */
  isFirst: boolean;
  options: RowOptions;
}

export const AgendaFullDayEvent = memo(function AgendaFullDayEvent({
  row,
  isFirst,
  options,
}: AgendaFullDayEventProps) {
  // `||` rather than `??` makes an empty calendar color fall back to the default too.
  return (
    <RowFrame
      row={row}
      options={options}
      isFullDay
      testId={options.fullDayEventTestId(row)}
      time={
        <AgendaFullDayMark
          text={formatMessage(messages.fullDay)}
          isRepeated={!isFirst}
          color={row.calendarColor || CALENDAR_DEFAULT_COLOR}
        />
      }
      beforeTitle={row.isBirthday && <BirthdayMark calendarColor={row.calendarColor} />}
      details={getPlaceText(row)}
      onClick={(event) => options.onFullDayEventClick(row, event)}
    />
  );
});

/**
 * A component of its own, so the appearance hook runs just for birthday rows.
 */
function BirthdayMark({ calendarColor }: Pick<FullDayRow, 'calendarColor'>) {
  // The status is fixed, so the icon has the color of an accepted event whatever the row's own
  // status is.
  const color = getEventStatusTextColor({
    calendarColor,
    eventStatus: AttendeeStatus.ACCEPTED,
    appearance: useAppearance(),
  });
  return (
    <>
      <span className={styles.titleIcon} style={{ color }}>
        <Icon24Cake width={18} height={18} />
      </span>
      {formatMessage(messages.birthday, { nbsp: NBSP })}
    </>
  );
}
