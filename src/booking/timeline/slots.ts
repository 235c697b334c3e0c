/*
 * Turns a point of a strip into a slot number, and a slot into the times of an event. `getSlotAt`
 * only rounds and sets no bounds; `chooseSlot` then applies the rules on the past, the closing
 * hour and the room's permission.
 */
import { addHours, addMinutes } from 'date-fns';
import { getDayWindow, minutesBetween } from '../time/day-window';
import { getWallDate } from '../time/zone';
import type { NewBooking, RowConfroom, TimelineClick } from './timeline-records';

export const SLOT_MINUTES = 30;
export const SLOT_COUNT = 30;
const STRIP_MARGIN = 16;
const CLOSING_HOUR = 23;

/** The half-hour mark nearest to a point of a strip. */
export function getSlotAt(offsetX: number, headerWidth: number): number {
  if (headerWidth === 0) throw new Error('booking-planner timesheets width is 0');
  const slots = (offsetX - STRIP_MARGIN) / (headerWidth / SLOT_COUNT);
  // Halves go away from zero on both sides, whereas `Math.round(-0.5)` gives -0. In a header 600
  // wide a slot takes 20, so 46 gives 1.5 and then 2, and 6 gives -0.5 and then -1.
  return slots < 0 ? -Math.round(-slots) : Math.round(slots);
}

export interface SlotRules {
  viewDate: Date;
  timezone?: string;
  newBooking?: NewBooking;
  confroom?: RowConfroom;
  canMoveInPast?: boolean;
  /** The event has begun: only its end may move. */
  isStarted?: boolean;
}

/**
 * The result is strictly after `now`: for 8:00 at 12:10, 250 minutes hold 8 whole slots, so 9 are
 * added and it is 12:30.
 */
function skipPast(time: Date, now: Date): Date {
  return time > now
    ? time
    : addMinutes(time, (Math.floor(minutesBetween(now, time) / SLOT_MINUTES) + 1) * SLOT_MINUTES);
}

function toSummary({ userCanBook: _userCanBook, ...confroom }: RowConfroom): TimelineClick['confroom'] {
  return { ...confroom, label: confroom.name };
}

/** Where choosing a slot puts the event; null when it cannot go there. */
export function chooseSlot(slot: number, rules: SlotRules, now = new Date()): TimelineClick | null {
  const { viewDate, timezone, newBooking, canMoveInPast } = rules;
  const confroom = rules.confroom && toSummary(rules.confroom);
  const chosen = addMinutes(getDayWindow(viewDate, timezone).from, slot * SLOT_MINUTES);
  // The end of the chosen slot becomes the event's end, and `viewDate` is returned unchanged as
  // its start.
  if (rules.isStarted)
    return { start: viewDate, endTime: skipPast(addMinutes(chosen, SLOT_MINUTES), now), confroom };

  const wanted = canMoveInPast ? chosen : skipPast(chosen, now);
  const isTooLate = getWallDate(wanted, timezone).getUTCHours() >= CLOSING_HOUR;
  const start = isTooLate ? addHours(wanted, -1) : wanted;
  // Going back an hour can land in the past again: at 22:40 slot 29 is 22:30, skips to 23:00 and
  // falls back to 22:00, so the result is null.
  if ((!canMoveInPast && start <= now) || rules.confroom?.userCanBook === false) return null;
  const endTime = newBooking ? addMinutes(start, minutesBetween(newBooking.endTime, newBooking.start)) : null;
  return { start, endTime, confroom };
}
