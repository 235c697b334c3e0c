/*
 * Draws an event's time on a coloured plate. The user's answer and both colours go to
 * getEventCellStyle, whose showEventColor then picks one of two looks: inline styles alone, or a
 * class for the event's own colour with the calendar's colour added as a mark.
 */
import {
  COLOR_MARK_DIMMED_OPACITY,
  COLOR_MARK_OPACITY,
  getEventCellStyle,
  getEventColorClassName,
} from '@/components/event-colors';
import { AttendeeStatus } from '@/config';
import { classNames } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { useAppearance } from '@/ui/theme';
import styles from './agenda-time.module.css';

export interface AgendaTimeProps {
  time: string;
  calendarColor?: string | null;
  eventStatus?: AttendeeStatus;
  /** The event's own colour token. */
  eventColor?: string | null;
  isPast?: boolean;
}

/** The start of an event on a plate in its colour, which also tells the user's answer. */
export function AgendaTime({
  time,
  calendarColor,
  eventStatus,
  eventColor,
  isPast = false,
}: AgendaTimeProps) {
  const appearance = useAppearance();
  const isDeclined = eventStatus === AttendeeStatus.DECLINED;
  const isUnanswered = eventStatus === AttendeeStatus.NEEDS_ACTION;
  // A border is requested for a declined or unanswered event; a missing status counts as neither.
  const { currentColor, inlineStyles, showEventColor } = getEventCellStyle(
    { calendarColor, eventStatus, eventColor, isPassed: isPast, hasBorder: isDeclined || isUnanswered },
    appearance,
  );
  // The class name and the custom property below both take this value, so they have to change
  // together.
  const markOpacity = isPast ? COLOR_MARK_DIMMED_OPACITY : COLOR_MARK_OPACITY;
  // Merged into the style only when the event's own colour is shown; otherwise the calendar's
  // colour needs no separate mark.
  const mark = { '--calendarColorMarkColor': calendarColor, '--calendarColorMarkOpacity': markOpacity };

  return (
    <span
      className={classNames(
        styles.plate,
        showEventColor &&
          [styles.ownColor, getEventColorClassName(eventColor, appearance, markOpacity)].join(' '),
      )}
      style={showEventColor ? { ...inlineStyles, ...mark } : inlineStyles}
    >
      <span
        className={classNames(styles.time, isDeclined && styles.declined, isUnanswered && styles.unanswered)}
        {...getTestIdProps(showEventColor ? undefined : `agenda-time-text-${currentColor}`)}
      >
        {time}
      </span>
    </span>
  );
}
