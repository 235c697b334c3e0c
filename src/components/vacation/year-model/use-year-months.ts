import { useMemo } from 'react';
import { useCurrentUser } from '@/client/models';
import type { WeekDayName } from '@/config';
import { buildYearMonths, type YearMonth } from './year-months';

/** The week that the decrees are made for. */
const USUAL_WORKING_DAYS: readonly WeekDayName[] = ['MO', 'TU', 'WE', 'TH', 'FR'];

export function useYearMonths(year: number): YearMonth[] {
  const { user, loaded } = useCurrentUser();
  // Until the user is known, nobody would seem to work or earn on any day.
  const workingDays = loaded ? user.workingDays : USUAL_WORKING_DAYS;
  return useMemo(() => buildYearMonths(year, workingDays), [year, workingDays]);
}
