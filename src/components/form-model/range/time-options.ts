/*
 * Builds the lists of times from which a start or an end is picked, marking the one that equals
 * the current value. Starts are set on the clock of one day, while ends are stepped in elapsed
 * time from the start, or through the last day if the event takes a day or more. Both kinds go
 * through the same option builder, which compares instants, so a current value that is off the
 * steps leaves nothing selected.
 */
import {
  addHours,
  addMinutes,
  differenceInMinutes,
  endOfDay,
  format,
  isSameDay,
  setHours,
  setMinutes,
} from 'date-fns';
import { ru } from 'date-fns/locale/ru';
import { uniqBy } from 'es-toolkit';
import { FORM_SMALL_TIMESLOTS_ENABLED } from '@/config/constants';
import { HOURS_IN_DAY, type Interval, MINUTES_IN_DAY, MINUTES_IN_HOUR } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { messages } from '../messages';
import { formatTime } from './clock-time';

export interface TimeOption {
  /**
   * For an end within a day this also holds its length, which shortLabel leaves out.
   */
  text: string;
  value: Date;
  selected: boolean;
  shortLabel: string;
}

export const MORE_THAN_24_HOURS_TEXT = messages.moreThanDay.defaultMessage;

const STEP_MINUTES = 30;
const SMALL_STEP_MINUTES = 15;
const SMALL_STEPS = 4;

/**
 * With null as the chosen date nothing matches, since a number never equals undefined.
 */
function toOption(value: Date, chosen: Date | null, text = formatTime(value)): TimeOption {
  return { text, value, selected: value.getTime() === chosen?.getTime(), shortLabel: formatTime(value) };
}

export function getStartTimeOptions(date: Date): TimeOption[] {
  // Set on the clock: a day of 25 hours has half past eleven too, and one of 23 hours ends there.
  const times = Array.from(
    { length: MINUTES_IN_DAY / STEP_MINUTES },
    (_, step) => new Date(new Date(date).setHours(0, date.getMinutes() + step * STEP_MINUTES)),
  );
  // The hour that is left out gives the times of the next one.
  return uniqBy(times, Number).map((time) => toOption(time, date));
}

/**
 * The limit itself is left out, and a first time at or after it gives an empty list.
 */
function listTimes(first: Date, limit: Date, hasSmallSteps: boolean): Date[] {
  const times: Date[] = [];
  let time = first;
  while (time < limit) {
    // Counted before the push, so four short steps follow the start: 10:00, 10:15, 10:30, 10:45,
    // 11:00, and then 11:30.
    const isSmallStep = hasSmallSteps && times.length < SMALL_STEPS;
    times.push(time);
    time = addMinutes(time, isSmallStep ? SMALL_STEP_MINUTES : STEP_MINUTES);
  }
  return times;
}

/** "11:30 (1.5 ч.)", "6 янв. 00:00 (14 ч.)" */
function describeEnd(end: Date, start: Date): string {
  const resultText = isSameDay(end, start) ? formatTime(end) : format(end, 'd MMM HH:mm', { locale: ru });
  const minutes = differenceInMinutes(end, start);
  // Hours are rounded to one decimal, and Number drops a trailing zero: 90 minutes give 1.5 and
  // 120 give 2.
  return minutes < MINUTES_IN_HOUR
    ? formatMessage(messages.endAfterMinutes, { resultText, duration: minutes })
    : formatMessage(messages.endAfterHours, {
        resultText,
        duration: Number((minutes / MINUTES_IN_HOUR).toFixed(1)),
      });
}

export function getEndTimeOptions(
  { from, to }: Interval,
  hasSmallSteps = FORM_SMALL_TIMESLOTS_ENABLED,
): TimeOption[] {
  if (differenceInMinutes(to, from) >= MINUTES_IN_DAY) {
    // Keeps the minute of the start: for 10:10 the last day is offered from 00:10 on, and an end
    // at 09:20 would match no option.
    const first = setMinutes(setHours(to, 0), from.getMinutes());
    return listTimes(first, endOfDay(to), hasSmallSteps).map((time) => toOption(time, to));
  }
  const dayLater = addHours(from, HOURS_IN_DAY);
  return [
    ...listTimes(from, dayLater, hasSmallSteps).map((time) => toOption(time, to, describeEnd(time, from))),
    toOption(dayLater, null, MORE_THAN_24_HOURS_TEXT),
  ];
}
