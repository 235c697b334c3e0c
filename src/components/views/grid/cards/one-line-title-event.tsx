/*
 * Draws an all-day event as a button on a single line, coloured by calendar, status and state.
 * When the event shows a colour of its own, the button is wrapped in a box that can carry the
 * calendar's colour as a mark at the left; otherwise the button stands alone. A click sets a
 * telemetry mark and then hands the caller its own event back.
 */
import type { MouseEvent, Ref } from 'react';
import {
  COLOR_MARK_LEFT,
  COLOR_MARK_MARGIN_LEFT,
  getColorMarkOpacity,
  getEventCellStyle,
  getEventColorClassName,
  getEventCurrentColorDataAttributes,
} from '@/components/event-colors';
import { AttendeeStatus, ThemeAppearance } from '@/config';
import { getLocalInterval } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { classNames } from '@/kit';
import { startOpenFormEdit } from '@/telemetry/keeper';
import { getTestIdProps } from '@/ui/test-attributes';
import { getEventTitle, toKebabStatus } from '@/ui/text';
import { useAppearance } from '@/ui/theme';
import { formatClock } from '../geometry/wall-clock';
import type { GridEventData } from '../grid-event-data';
import { messages } from '../messages';
import base from './card-base.module.css';
import { describeCard } from './card-status';
import { getColorMarkStyle, toCardStyle } from './card-style';
import { GridEventTitleIcons } from './grid-event-title-icons';
import styles from './one-line-title-event.module.css';

/**
 * Generic over the event so that `onClick` returns the caller's own type, with any fields it has
 * beyond `GridEventData`.
 */
export interface OneLineTitleEventProps<E> {
  event: E;
  onClick?: (event: E, click: MouseEvent<HTMLElement>) => void;
  /** See `GridEventProps`. */
  dayText?: string;
  /** When it begins or ends, where it does not take all of the day. */
  hours?: string;
  testId?: string;
  forwardRef?: Ref<HTMLButtonElement>;
  isUpdating?: boolean;
  isPassed?: boolean;
  isActive?: boolean;
  isEdit?: boolean;
  isSmall?: boolean;
  /** The card stands in the day grid, not in a row of the week. */
  oneDayGrid?: boolean;
  /**
   * Stays on the button in both forms of the card, whereas `containerClassName` goes to whichever
   * element is outermost.
   */
  className?: string;
  containerClassName?: string;
}

/** The card of an event that takes the whole day. */
export function OneLineTitleEvent<E extends GridEventData>(props: OneLineTitleEventProps<E>) {
  const { event, isActive, isEdit, isPassed, oneDayGrid, containerClassName } = props;
  const appearance = useAppearance();
  const calendarColor = event.calendar.color;
  const look = getEventCellStyle(
    { calendarColor, eventStatus: event.status, eventColor: event.color, isActive, isEdit, isPassed },
    appearance,
  );
  // One value serves both the button's colour class and the mark beside it, so the two fade
  // together for a passed or active event.
  const markOpacity = getColorMarkOpacity(isPassed, isActive);
  const title = getEventTitle(event.title);
  // Used only for the `data-time` attributes; the visible text and the label take their times from
  // `hours`.
  const { from, to } = getLocalInterval(event);

  function handleClick(click: MouseEvent<HTMLElement>) {
    // Runs before the handler so that the time the handler itself takes is counted in. It runs
    // even when no `onClick` was given.
    startOpenFormEdit();
    props.onClick?.(event, click);
  }

  // Kept as an element because it is either returned as it is or placed in the wrapper below.
  // Without `hours` the label says that the event takes all day, while the visible text is then
  // just the title. The icons take the touch size on every device.
  const card = (
    <button
      ref={props.forwardRef}
      type="button"
      className={classNames(
        base.card,
        styles.card,
        props.isSmall && base.smallFont,
        event.status === AttendeeStatus.DECLINED && base.declined,
        props.isUpdating && base.updating,
        appearance === ThemeAppearance.dark && base.onDark,
        look.showEventColor
          ? getEventColorClassName(event.color, appearance, markOpacity)
          : containerClassName,
        props.className,
      )}
      style={toCardStyle(look)}
      onClick={handleClick}
      aria-label={describeCard(
        title,
        props.hours ?? formatMessage(messages.allDay).toLowerCase(),
        event.status,
        props.dayText,
      )}
      data-role="full-day-event"
      data-status={toKebabStatus(event.status)}
      data-processing={props.isUpdating}
      data-time-from={formatClock(from)}
      data-time-to={formatClock(to)}
      data-uri={event.uri}
      {...getTestIdProps(props.testId)}
      {...getEventCurrentColorDataAttributes(look.currentColor)}
    >
      <GridEventTitleIcons event={event} isTouch />
      <span className={styles.title}>{props.hours ? `${props.hours} ${title}` : title}</span>
    </button>
  );
  // From here on the event shows its own colour, so the calendar's colour has to be told by the
  // mark. A calendar without a colour gets no mark, but the padding stays and titles keep their
  // alignment.
  if (!look.showEventColor) return card;

  return (
    <div
      className={classNames(styles.marked, containerClassName)}
      style={{ paddingLeft: oneDayGrid ? '5px' : COLOR_MARK_MARGIN_LEFT }}
    >
      {calendarColor && (
        <span
          className={base.colorMark}
          style={{ ...getColorMarkStyle(calendarColor, markOpacity), left: oneDayGrid ? 0 : COLOR_MARK_LEFT }}
        />
      )}
      {card}
    </div>
  );
}
