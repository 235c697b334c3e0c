/*
 * Draws a day between two arrow buttons. It keeps no state: an arrow only calls its callback, and
 * the header changes when the parent passes another day. Day with month and weekday are two
 * titles, so that each has its own style and test id.
 */
import { format } from 'date-fns';
import { toIsoDate } from '@/foundation/dates';
import { formatMessage, NBSP } from '@/foundation/messages';
import { capitalize } from '@/foundation/text';
import { IconButton, Title } from '@/kit';
import { Icon24ChevronLeft, Icon24ChevronRight } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './date-with-arrows-header.module.css';
import { messages } from './messages';

export interface DateWithArrowsHeaderProps {
  /**
   * Only the calendar day is shown, so the time in it makes no difference.
   */
  day: Date;
  onPrevDayClick?: () => void;
  onNextDayClick?: () => void;
  testId?: string;
  prevDayButtonTestId?: string;
  nextDayButtonTestId?: string;
  viewDateTestId?: string;
  viewDateNameTestId?: string;
}

export function DateWithArrowsHeader({
  day,
  onPrevDayClick,
  onNextDayClick,
  testId,
  prevDayButtonTestId,
  nextDayButtonTestId,
  viewDateTestId,
  viewDateNameTestId,
}: DateWithArrowsHeaderProps) {
  // The full stop of a shortened month becomes a comma before the weekday: «мар.» turns into
  // «Мар,». A month without a full stop gets no comma.
  const month = capitalize(format(day, 'MMM').replace('.', ','));
  // The date is a polite live region, so a screen reader tells the new day after an arrow is
  // pressed. Its test id holds the day, such as date-2024-03-05; the no-break spaces keep day and
  // month on one line.
  return (
    <div className={styles.bar} {...getTestIdProps(testId)}>
      <IconButton
        label={formatMessage(messages.previousDay)}
        onClick={onPrevDayClick}
        {...getTestIdProps(prevDayButtonTestId)}
      >
        <Icon24ChevronLeft />
      </IconButton>
      <div className={styles.date} aria-live="polite" {...getTestIdProps(`date-${toIsoDate(day)}`)}>
        <Title
          level="2"
          {...getTestIdProps(viewDateTestId)}
        >{`${format(day, 'dd')}${NBSP}${month}${NBSP}`}</Title>
        <Title level="2" className={styles.weekday} {...getTestIdProps(viewDateNameTestId)}>
          {format(day, 'eeeeee')}
        </Title>
      </div>
      <IconButton
        label={formatMessage(messages.nextDay)}
        onClick={onNextDayClick}
        {...getTestIdProps(nextDayButtonTestId)}
      >
        <Icon24ChevronRight />
      </IconButton>
    </div>
  );
}
