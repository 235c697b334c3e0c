/*
 * Draws a month calendar and, on request, a row with the buttons for today and ready. It holds no
 * chosen date: value comes from the parent, and a picked day or a pressed button goes straight
 * back through the callbacks. Opening and closing are the parent's work too.
 */
import type { Ref } from 'react';
import { toIsoDate } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { Button, Calendar, classNames } from '@/kit';
import { Icon24ChevronLeft, Icon24ChevronRight } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './date-picker-overlay.module.css';
import { messages } from './messages';

const ARROW_SIZE = 30;
/**
 * The calendar takes one set of props for its day cells, so they share this test id and differ by
 * their text.
 */
const DAY_PROPS = { 'data-test-id': 'date-picker-day-cell' };

export interface DatePickerOverlayProps {
  /**
   * Gives the parent the outermost element, for example to tell clicks inside the panel from those
   * outside.
   */
  ref?: Ref<HTMLDivElement>;
  value?: Date | null;
  minDate?: Date | null;
  /**
   * Also decides the look: the panel style is put on only when there are no buttons.
   */
  withButtons?: boolean;
  onChange?: (date: Date) => void;
  onReadyClick?: () => void;
  onTodayClick?: () => void;
}

export function DatePickerOverlay({
  ref,
  value,
  minDate,
  withButtons,
  onChange,
  onReadyClick,
  onTodayClick,
}: DatePickerOverlayProps) {
  // data-value holds the chosen day as text, such as 2024-03-05 for 5 March 2024. With a null or
  // absent value React leaves the attribute out.
  return (
    <div
      ref={ref}
      className={classNames(!withButtons && styles.panel)}
      data-value={value ? toIsoDate(value) : undefined}
      {...getTestIdProps('date-picker')}
    >
      <Calendar
        className={styles.calendar}
        value={value}
        minDate={minDate}
        disablePickers
        showNeighboringMonth
        prevMonthIcon={<Icon24ChevronLeft width={ARROW_SIZE} height={ARROW_SIZE} />}
        nextMonthIcon={<Icon24ChevronRight width={ARROW_SIZE} height={ARROW_SIZE} />}
        prevMonthProps={getTestIdProps('date-picker-prev-month-button')}
        nextMonthProps={getTestIdProps('date-picker-next-month-button')}
        dayProps={DAY_PROPS}
        onChange={onChange}
      />
      {withButtons && (
        <div className={styles.buttons}>
          <Button mode="tertiary" onClick={onTodayClick} {...getTestIdProps('today-button')}>
            {formatMessage(messages.today)}
          </Button>
          <Button mode="tertiary" onClick={onReadyClick} {...getTestIdProps('ready-button')}>
            {formatMessage(messages.ready)}
          </Button>
        </div>
      )}
    </div>
  );
}
