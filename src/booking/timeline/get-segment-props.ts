/*
 * Turns two moments into a segment's CSS place and its test attributes. The place comes from the
 * numeric `timezoneOffset` and the clock texts from the zone's name, so both must describe one
 * zone.
 */
import { dataAttributes } from '../test-attributes';
import { durationToWidthPercent, timeToLeftPercent } from '../time/day-window';
import { formatClock } from '../time/zone';
import type { TimelineZone } from './timeline-records';

export function getSegmentPlace(start: Date, end: Date, { timezoneOffset }: TimelineZone) {
  return { left: timeToLeftPercent(start, timezoneOffset), width: durationToWidthPercent(start, end) };
}

export function getTimeAttributes(start: Date, end: Date, { timezone }: TimelineZone) {
  return dataAttributes({
    'data-test-time-start': formatClock(start, timezone),
    'data-test-time-end': formatClock(end, timezone),
  });
}
