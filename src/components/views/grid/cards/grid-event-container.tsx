/*
 * Draws the button that stands for an event in the grid and, next to it, a strip in the calendar's
 * colour. The card's event and state go through getEventCellStyle into one look, which feeds the
 * inline styles, the strip and the colour attributes; the helpers at the end turn the same card
 * into classes for gaps, lifting and embedding. A tap hands `onClick` a cell made from the event
 * and the button's measured rectangle. What stands inside the button comes from the caller as
 * children.
 */
import type { MouseEvent, ReactNode } from 'react';
import { DURATION_30_MIN } from '@/components/controls';
import {
  COLOR_MARK_LEFT,
  getColorAlpha,
  getColorMarkOpacity,
  getEventCellStyle,
  getEventColorClassName,
  getEventColorDataAttributes,
  getEventCurrentColorDataAttributes,
  getEventShadowColor,
  isHexColor,
  PASSED_EVENT_ALPHA,
} from '@/components/event-colors';
import { AttendeeStatus, ThemeAppearance } from '@/config';
import { IS_EMBEDDED, MISSED_MEETING_NOTICEABLE_DISABLE } from '@/config/constants';
import { formatDayMonth } from '@/config/date-texts';
import { toCalendarDate } from '@/foundation/dates';
import { classNames } from '@/kit';
import { startOpenFormEdit } from '@/telemetry/keeper';
import { getTestIdProps } from '@/ui/test-attributes';
import { getEventTitle, toKebabStatus } from '@/ui/text';
import { formatClock } from '../geometry/wall-clock';
import { createGridCell } from '../packing/grid-cell';
import { measurePlainRect } from '../plain-rect';
import base from './card-base.module.css';
import { describeCard } from './card-status';
import { getColorMarkStyle, toCardStyle } from './card-style';
import { getWholeMinutes } from './card-times';
import styles from './grid-event.module.css';
import type { GridEventContext } from './grid-event-props';

interface GridEventContainerProps {
  card: GridEventContext;
  className?: string;
  children?: ReactNode;
}

/** The card's own element: its colours, its place in the cell, and the tap. */
export function GridEventContainer({ card, className, children }: GridEventContainerProps) {
  const { event, appearance, isActive, isEdit, isPassed, isResizing, backgroundColor, resizingInterval } =
    card;
  const calendarColor = event.calendar.color;
  const look = getEventCellStyle(
    {
      calendarColor,
      eventStatus: event.status,
      eventColor: event.color,
      isActive,
      isEdit,
      isPassed,
      isResizing,
      backgroundColor,
    },
    appearance,
  );
  // Stays 0 where the look does not show the event's colour; neither the strip nor the colour
  // class is made then. A calendar without a colour loses only the strip.
  const markOpacity = look.showEventColor ? getMarkOpacity(card) : 0;
  const hasMark = look.showEventColor && Boolean(calendarColor);
  // For an event over midnight the label sets a date before each of these times and drops
  // `dayText`, which would name a day once more.
  const from = formatClock(event.from);
  const to = formatClock(event.to);
  // It has a card on each of its days. The clock alone would sound like one event for every night.
  const isOverMidnight = toCalendarDate(event.from) !== toCalendarDate(event.to);

  function handleClick(click: MouseEvent<HTMLElement>) {
    // The column would take it for a tap on free time.
    click.stopPropagation();
    // Runs for a tap on an updating card too, although that tap goes no further.
    startOpenFormEdit();
    // The rectangle is measured inside the handler, while `currentTarget` still points to the
    // button.
    if (!card.isUpdating) card.onClick?.(createGridCell(event), measurePlainRect(click.currentTarget));
  }

  // The strip is a sibling of the button, so `containerRef` and the measured rectangle mean the
  // button alone. A lifted card copies the record from toCardStyle before adding its shadow: the
  // record is shared, and a shadow written into it would reach other cards of the same look.
  return (
    <>
      <button
        ref={card.containerRef}
        type="button"
        className={classNames(
          base.card,
          styles.card,
          className,
          getGapClasses(card),
          hasMark && styles.marked,
          look.showEventColor && getEventColorClassName(event.color, appearance, markOpacity),
          event.status === AttendeeStatus.DECLINED && base.declined,
          card.isUpdating && base.updating,
          appearance === ThemeAppearance.dark && !IS_EMBEDDED && base.onDark,
          (card.isDragging || isResizing) && styles.held,
          IS_EMBEDDED && getEmbeddedClasses(card),
          card.className,
        )}
        style={
          isLifted(card) && !IS_EMBEDDED
            ? { ...toCardStyle(look), boxShadow: `0px 16px 36px ${getEventShadowColor(calendarColor)}` }
            : toCardStyle(look)
        }
        onClick={handleClick}
        aria-label={describeCard(
          getEventTitle(event.title),
          isOverMidnight
            ? `${formatDayMonth(event.from)} ${from} – ${formatDayMonth(event.to)} ${to}`
            : `${from} – ${to}`,
          event.status,
          isOverMidnight ? undefined : card.dayText,
        )}
        data-role="event"
        data-status={toKebabStatus(event.status)}
        data-processing={card.isUpdating}
        data-time-from={from}
        data-time-to={to}
        data-uri={event.uri}
        data-temp-time-from={resizingInterval && formatClock(resizingInterval.from)}
        data-temp-time-to={resizingInterval && formatClock(resizingInterval.to)}
        {...getTestIdProps(card.testId)}
        {...getEventColorDataAttributes(event.color)}
        {...getEventCurrentColorDataAttributes(look.currentColor)}
      >
        {children}
      </button>
      {hasMark && (
        <span
          className={base.colorMark}
          style={{ ...getColorMarkStyle(calendarColor, markOpacity), left: COLOR_MARK_LEFT }}
        />
      )}
    </>
  );
}

/**
 * An active or dragged card is lifted, one that is merely being resized is not; `disableShadow`
 * and the flag each overrule both. Embedded cards express the result as a class, others as an
 * inline shadow.
 */
function isLifted({ isActive, isDragging, disableShadow }: GridEventContext): boolean {
  return !MISSED_MEETING_NOTICEABLE_DISABLE && Boolean(isActive || isDragging) && !disableShadow;
}

/**
 * Without a background of its own the card's state decides. With one, the background may already
 * be dimmed: an alpha equal to PASSED_EVENT_ALPHA then counts the same as a resize.
 */
function getMarkOpacity({ isPassed, isActive, isResizing, backgroundColor }: GridEventContext): number {
  if (!backgroundColor) return getColorMarkOpacity(isPassed, isActive, isResizing);
  const isDimmed = isResizing || getColorAlpha(backgroundColor) === PASSED_EVENT_ALPHA;
  return getColorMarkOpacity(isPassed, isActive, isDimmed, isHexColor(backgroundColor));
}

/** A card keeps clear of the hour lines. One with resize handles fills its cell, for them to sit on its edges. */
function getGapClasses({ event, isDndEnabled }: GridEventContext): string | undefined {
  // Measures the event itself, not `resizingInterval`, so the card does not switch between filling
  // and gaps while a handle is pulled. Without handles, an event from 10:00 to 10:45 gets the gap
  // at its start only.
  if (isDndEnabled && getWholeMinutes(event) >= DURATION_30_MIN) return styles.filling;
  return classNames(
    event.from.getMinutes() === 0 && styles.startsOnHour,
    event.to.getMinutes() === 0 && styles.endsOnHour,
  );
}

/**
 * Several states can hold at once: a passed card that is active gets both classes, whereas editing
 * or dragging takes the passed one away.
 */
function getEmbeddedClasses(card: GridEventContext): string {
  return classNames(
    styles.embedded,
    card.isPassed && !card.isEdit && !card.isDragging && styles.embeddedPassed,
    (card.isActive || card.isEdit) && styles.embeddedActive,
    card.isResizing && styles.embeddedResizing,
    isLifted(card) && styles.embeddedLifted,
  );
}
