/*
 * Maps weekday names to the numbers that `Date.getDay` uses, and finds the days off.
 */
import { WeekDayName } from '@/config';

/** As the platform counts the days of a week. */
export const WEEKDAY_INDEX: Readonly<Record<WeekDayName, number>> = {
  SU: 0,
  MO: 1,
  TU: 2,
  WE: 3,
  TH: 4,
  FR: 5,
  SA: 6,
};

export function toWeekdayIndexes(days: readonly WeekDayName[]): number[] {
  return days.map((day) => WEEKDAY_INDEX[day]);
}

/**
 * The result follows the order of `WeekDayName`; an empty list makes every day free.
 */
export function getNonWorkingDays(workingDays: readonly WeekDayName[]): WeekDayName[] {
  return Object.values(WeekDayName).filter((day) => !workingDays.includes(day));
}
