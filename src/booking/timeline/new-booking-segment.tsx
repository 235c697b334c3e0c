/*
 * Draws the edited event as a box across the rows and exposes it as a slider for the keyboard. Its
 * start becomes a position counted in slots, a key press turns that into a slot, and the slot goes
 * to `onChooseSlot`. The component keeps no state, so the box moves only when new `start` and
 * `endTime` props arrive.
 */
import { clamp } from 'es-toolkit';
import type { KeyboardEvent, Ref } from 'react';
import { TEST_IDS, testIdAttribute } from '../test-attributes';
import { messages } from '../texts/messages';
import { getDayWindow, minutesBetween } from '../time/day-window';
import { formatClock } from '../time/zone';
import { getSegmentPlace, getTimeAttributes } from './get-segment-props';
import styles from './segments.module.css';
import { SLOT_COUNT, SLOT_MINUTES } from './slots';
import type { NewBooking, TimelineZone } from './timeline-records';

const LAST_SLOT = SLOT_COUNT - 1;

interface NewBookingSegmentProps extends NewBooking, TimelineZone {
  ref?: Ref<HTMLDivElement>;
  scheduleLength: number;
  spacerHeight?: number;
  rowHeight?: number;
  onChooseSlot: (slot: number) => void;
}

/** `position` lies between two slots for an event that starts at a quarter past. */
function getSlotForKey(key: string, position: number): number | undefined {
  // At 10:15 in a day from 8:00 the position is 4.5, giving 4 and 5; at 10:00 it is 4, giving 3
  // and 5.
  const [earlier, later] = [Math.ceil(position) - 1, Math.floor(position) + 1];
  const slots: Record<string, number> = {
    ArrowLeft: earlier,
    ArrowDown: earlier,
    ArrowRight: later,
    ArrowUp: later,
    Home: 0,
    End: LAST_SLOT,
  };
  return slots[key];
}

/** The event, as one box over all rows. Taps go through it to the rows; the arrow keys move it. */
export function NewBookingSegment({
  ref,
  start,
  endTime,
  scheduleLength,
  spacerHeight = 23,
  rowHeight = 44,
  onChooseSlot,
  ...zone
}: NewBookingSegmentProps) {
  const position = minutesBetween(start, getDayWindow(start, zone.timezone).from) / SLOT_MINUTES;
  // Three rows with the default sizes give 23 - 4 + 44 * 3 = 151 pixels; an empty schedule counts
  // as one row.
  const height = spacerHeight - 4 + rowHeight * Math.max(1, scheduleLength);

  const move = (event: KeyboardEvent) => {
    const slot = getSlotForKey(event.key, position);
    // Other keys keep their usual effect, so Tab still leaves the slider.
    if (slot === undefined) return;
    // Arrows, Home and End would otherwise scroll the page as well.
    event.preventDefault();
    // ArrowLeft at slot 0 asks for -1, which becomes 0.
    onChooseSlot(clamp(slot, 0, LAST_SLOT));
  };

  return (
    <div className={styles.newBooking} style={{ ...getSegmentPlace(start, endTime, zone), height }}>
      <div className={styles.spacer} style={{ height: spacerHeight }} />
      <div
        ref={ref}
        role="slider"
        tabIndex={0}
        aria-label={messages.eventTime}
        aria-valuemin={0}
        aria-valuemax={LAST_SLOT}
        aria-valuenow={clamp(position, 0, LAST_SLOT)}
        aria-valuetext={`${formatClock(start, zone.timezone)} — ${formatClock(endTime, zone.timezone)}`}
        className={styles.box}
        onKeyDown={move}
        {...testIdAttribute(TEST_IDS.newBooking)}
        {...getTimeAttributes(start, endTime, zone)}
      />
    </div>
  );
}
