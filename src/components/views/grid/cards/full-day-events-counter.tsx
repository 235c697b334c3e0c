/*
 * Draws a button reading "+N" in place of full-day events that do not fit, in the colours of one
 * event that the caller picks. The bare number says little when read aloud, so the label carries a
 * whole message with the same count. A tap only calls `onClick`.
 */
import { useEventCellStyle } from '@/components/event-colors';
import { AttendeeStatus } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { classNames } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import type { GridEventData } from '../grid-event-data';
import { messages } from '../messages';
import base from './card-base.module.css';

interface FullDayEventsCounterProps {
  /** The event whose look it takes. */
  event: GridEventData;
  /**
   * Shown as it comes: 0 would draw "+0", so the caller decides whether the button appears.
   */
  hiddenCounter: number;
  isPassed: boolean;
  isSmall?: boolean;
  className?: string;
  testId?: string;
  onClick: () => void;
}

/** Stands for the full-day events that have no room. */
export function FullDayEventsCounter(props: FullDayEventsCounterProps) {
  const { event, hiddenCounter, isPassed } = props;
  // Only the calendar's colour goes in; the event's own `color` has no effect here.
  const { inlineStyles } = useEventCellStyle({
    calendarColor: event.calendar.color,
    eventStatus: event.status,
    isPassed,
  });
  return (
    <button
      type="button"
      className={classNames(
        base.card,
        props.isSmall && base.smallFont,
        event.status === AttendeeStatus.DECLINED && base.declined,
        props.className,
      )}
      style={inlineStyles}
      aria-label={formatMessage(messages.moreFullDayEvents, { count: hiddenCounter })}
      onClick={props.onClick}
      {...getTestIdProps(props.testId)}
    >
      +{hiddenCounter}
    </button>
  );
}
