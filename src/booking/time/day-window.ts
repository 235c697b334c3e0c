/*
 * Works out which hours of a day the timeline shows, and turns times and durations into
 * percentages of its width.
 */
import { addDays, addHours, startOfDay } from 'date-fns';
import { millisecondsInMinute } from 'date-fns/constants';
import type { RepeatInterval } from '../api/records';
import { atHourOfDay, getTimezoneHourOffset } from './zone';

export const TIMELINE_START_HOUR = 8;
/**
 * Counted from 8 this reaches 23:00, and one hour takes 100 / 15, about 6.67 percent.
 */
export const TIMELINE_HOURS = 15;
const HOUR_WIDTH_PERCENT = 100 / TIMELINE_HOURS;

/**
 * By the device's zone, not the timeline's.
 */
export function startOfNextDay(date: Date): Date {
  return startOfDay(addDays(date, 1));
}

export function minutesBetween(later: Date, earlier: Date): number {
  return (later.getTime() - earlier.getTime()) / millisecondsInMinute;
}

/** The part of the instant's day that the timeline shows. */
export function getDayWindow(instant: Date, timezone?: string): RepeatInterval {
  const from = atHourOfDay(instant, TIMELINE_START_HOUR, timezone);
  return { from, to: addHours(from, TIMELINE_HOURS) };
}

export function hoursToPercent(hours: number): string {
  return `${(hours * HOUR_WIDTH_PERCENT).toFixed(2)}%`;
}

export function timeToLeftPercent(instant: Date, hourOffset = getTimezoneHourOffset()): string {
  // Wrapped: far from Greenwich the morning or the evening belongs to another UTC day.
  const hourOfDay = (instant.getUTCHours() + instant.getUTCMinutes() / 60 - hourOffset + 24) % 24;
  // With an offset of -3, 06:30 UTC is 9.5 on the zone's clocks, 1.5 hours into the window:
  // 10.00%. Hours before 8 give a negative place.
  return hoursToPercent(hourOfDay - TIMELINE_START_HOUR);
}

export function durationToWidthPercent(start: Date, end: Date): string {
  return hoursToPercent(minutesBetween(end, start) / 60);
}
