/*
 * Shows a date in a text field and opens a calendar below it on click or focus. The field cannot
 * be typed in: a new date comes only from the calendar, goes to onChange and returns as the date
 * prop. Only the open state is kept here; picking a day, an outside click or Tab ends it.
 */
import { useState } from 'react';
import { formatShortDate as formatWeekdayDayMonth } from '@/config/date-texts';
import { formatMessage } from '@/foundation/messages';
import { Popper } from '@/kit';
import { TAB_KEYS, useKeyDown, useOutsideClick } from '@/ui/screen';
import { Input } from '../inputs/input';
import styles from './date-picker.module.css';
import { DatePickerOverlay } from './date-picker-overlay';
import { messages } from './messages';
import { useParentScrollControl } from './use-parent-scroll-control';

export interface DatePickerProps {
  date: Date;
  fullDay?: boolean;
  /** Shown in place of the date of a full-day event, whose stored end lies a day later. */
  datePlaceholder?: Date | null;
  minDate?: Date | null;
  /**
   * Where the calendar is mounted. Null or nothing means the popper's default portal.
   */
  overlayContainer?: HTMLElement | null;
  /**
   * The calendar stays shut and the field leaves the Tab order, but a click still calls onClick.
   */
  readOnly?: boolean;
  autoFocus?: boolean;
  /** What a screen reader calls the field. */
  label?: string;
  onChange?: (date: Date, fullDay: boolean) => void;
  onClick?: () => void;
  handleScrollChange?: (isScrollEnabled: boolean) => void;
  testId?: string;
}

export function DatePicker({
  date,
  fullDay = false,
  datePlaceholder,
  minDate,
  overlayContainer,
  readOnly = false,
  autoFocus = false,
  label = formatMessage(messages.date),
  onChange,
  onClick,
  handleScrollChange,
  testId,
}: DatePickerProps) {
  // Read on the first render only: a later change of autoFocus does not open the calendar.
  const [isOpen, setIsOpen] = useState(autoFocus && !readOnly);
  const [releaseScroll, toggleScroll] = useParentScrollControl(handleScrollChange);
  const close = () => setIsOpen(false);
  // Two refs, as the portal puts the calendar outside the field's element: a click in either must
  // not count as outside.
  const [field, popup] = useOutsideClick({ onOutsideClick: close, isEnabled: isOpen });
  useKeyDown({ callback: close, keys: TAB_KEYS, disabled: !isOpen });

  // For a full-day event with date 5 March and placeholder 4 March, the field and the calendar
  // both show the 4th. Without fullDay the placeholder is ignored.
  const shownDate = (fullDay && datePlaceholder) || date;
  const text = formatWeekdayDayMonth(shownDate);
  const activate = () => {
    toggleScroll();
    onClick?.();
    if (!readOnly) setIsOpen(true);
  };
  // The day is handed on as the calendar gives it; the time of the old date is not added here.
  const pick = (day: Date) => {
    close();
    onChange?.(day, fullDay);
  };

  return (
    <div ref={field} className={styles.field}>
      <Input
        type="text"
        className={styles.input}
        value={text}
        size={text.length - 1}
        readOnly
        aria-label={label}
        tabIndex={readOnly ? -1 : 0}
        onClick={activate}
        onFocus={activate}
        onBlur={releaseScroll}
        testId={testId}
      />
      {isOpen && (
        <Popper targetRef={field} placement="bottom-start" usePortal={overlayContainer ?? true}>
          <DatePickerOverlay ref={popup} value={shownDate} minDate={minDate} onChange={pick} />
        </Popper>
      )}
    </div>
  );
}
