import { useMemo } from 'react';
import { useCurrentUser } from '@/client/models';
import { buildYearMonths, type YearMonth } from './year-months';

export function useYearMonths(year: number): YearMonth[] {
  const { workingDays } = useCurrentUser().user;
  return useMemo(() => buildYearMonths(year, workingDays), [year, workingDays]);
}
