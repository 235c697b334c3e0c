/*
 * Draws a calendar page with the day's number and lets the user reach another date in one of three
 * ways. With a date strip, a press sends a window event; without one, the icon is either a native
 * date input or a button for its own panel. The chosen date goes to the parent, which passes it
 * back as viewDate.
 */
import type { ChangeEvent } from 'react';
import { HIDE_DATE_PICKER_IN_TOUCH_VIEWS } from '@/config/constants';
import { toIsoDate } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { IconButton } from '@/kit';
import { getVexor } from '@/telemetry/radar';
import { useOutsideClick, useToggle } from '@/ui/screen';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './day-in-calendar-icon.module.css';
import { DayPanel } from './day-panel';
import { messages } from './messages';
import { TOGGLE_TOUCH_CALENDAR_EVENT } from './toggle-touch-calendar-event';

/**
 * Checks the shape only: '' fails, '2024-04-01' passes.
 */
const ISO_DAY = /^\d{4}-\d\d-\d\d$/;

export interface DayInCalendarIconProps {
  viewDate: Date;
  /**
   * Hides the icon and the panel but not the wrapper, which keeps its place and test id.
   */
  visible?: boolean;
  /** By default as in the touch views. */
  hasDateStrip?: boolean;
  /**
   * Counts only where there is no date strip.
   */
  isNativeInput?: boolean;
  /** Only for a value that names a day: the platform's picker can also be cleared. */
  handleDayChangeNative?: (event: ChangeEvent<HTMLInputElement>) => void;
  handleDayChangeWeb?: (date: Date) => void;
}

/** Shows and hides the date strip; where there is none, it picks a date by itself. */
export function DayInCalendarIcon({
  viewDate,
  visible = true,
  hasDateStrip = !HIDE_DATE_PICKER_IN_TOUCH_VIEWS,
  isNativeInput,
  handleDayChangeNative,
  handleDayChangeWeb,
}: DayInCalendarIconProps) {
  const panel = useToggle();
  // The wrapper holds both the icon and the panel. A press on the icon is therefore not an outside
  // click, which would close the panel just before the toggle opened it again.
  const [wrapper] = useOutsideClick({ onOutsideClick: panel.off, isEnabled: panel.isOn });
  const label = formatMessage(messages.chooseDate);
  // The strip wins over the native input: with both asked for, the button is drawn.
  const hasInput = !hasDateStrip && isNativeInput;

  const press = () => {
    if (hasDateStrip) {
      // The event carries no data: whoever listens on the window keeps the strip's state, and the
      // panel here stays shut.
      window.dispatchEvent(new Event(TOGGLE_TOUCH_CALENDAR_EVENT));
      return;
    }
    getVexor().send('open_mini_calendar');
    panel.toggle();
  };
  // The parent gets the date first, then the panel closes, also when no handler was passed.
  const choose = (date: Date) => {
    handleDayChangeWeb?.(date);
    panel.off();
  };

  return (
    <div
      ref={wrapper}
      className={styles.wrapper}
      {...getTestIdProps(`day-in-calendar-${viewDate.getDate()}`)}
    >
      {visible && hasInput && (
        <>
          <CalendarPage day={viewDate.getDate()} />
          <input
            type="date"
            className={styles.input}
            aria-label={label}
            value={toIsoDate(viewDate)}
            onChange={(event) => ISO_DAY.test(event.target.value) && handleDayChangeNative?.(event)}
          />
        </>
      )}
      {visible && !hasInput && (
        <IconButton label={label} onClick={press}>
          <CalendarPage day={viewDate.getDate()} />
        </IconButton>
      )}
      {visible && panel.isOn && <DayPanel viewDate={viewDate} onChoose={choose} />}
    </div>
  );
}

/**
 * The number is drawn as SVG text in the current colour. The picture is hidden from screen
 * readers, as the button or the input around it already has a label.
 */
function CalendarPage({ day }: { day: number }) {
  return (
    <svg className={styles.page} width="20" height="22" viewBox="0 0 20 22" aria-hidden="true">
      <g fill="none" stroke="currentColor" strokeWidth="1.8" strokeLinecap="round">
        <rect x="1" y="3" width="18" height="18" rx="4" />
        <path d="M6 1v3.5M14 1v3.5" />
      </g>
      <text
        x="50%"
        y="60%"
        fill="currentColor"
        fontSize="10"
        fontWeight="bold"
        textAnchor="middle"
        dominantBaseline="middle"
      >
        {day}
      </text>
    </svg>
  );
}
