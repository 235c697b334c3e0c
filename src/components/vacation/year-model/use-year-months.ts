import { useCurrentUser } from '@/client/models';
import type { WeekDayName } from '@/config';
import { buildYearMonths, type YearMonth } from './year-months';

/** The week that the decrees are made for. */
const USUAL_WORKING_DAYS: readonly WeekDayName[] = ['MO', 'TU', 'WE', 'TH', 'FR'];

/** Some 430 days, which the same year has again when it is next opened. */
let built: { year: number; workingDays: readonly WeekDayName[]; months: YearMonth[] } | undefined;

function getYearMonths(year: number, workingDays: readonly WeekDayName[]): YearMonth[] {
  if (built?.year !== year || built.workingDays !== workingDays)
    built = { year, workingDays, months: buildYearMonths(year, workingDays) };
  return built.months;
}

export function useYearMonths(year: number): YearMonth[] {
  const { user, loaded } = useCurrentUser();
  // Until the user is known, nobody would seem to work or earn on any day.
  const workingDays = loaded ? user.workingDays : USUAL_WORKING_DAYS;
  return getYearMonths(year, workingDays);
}
