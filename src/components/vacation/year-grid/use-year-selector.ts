import { chunk } from 'es-toolkit';
import { useMemo } from 'react';
import { useParams } from 'react-router';
import { TouchViewMode } from '@/config';
import { readDay, stepToYear } from '@/foundation/dates';
import { dateFromYmd } from '@/navigation';
import { useNavigateToView, useToday } from '@/ui/view-state';
import { buildYearList, getYearsPerScreen } from './year-list';

export function useYearSelector() {
  // The router's parameters, not the address: while the next page loads, this one is still on the screen.
  const { year, month, day } = useParams();
  const today = useToday();
  const navigateToView = useNavigateToView();
  const date = dateFromYmd(year, month, day) ?? today;
  const listOfYears = useMemo(() => chunk(buildYearList(getYearsPerScreen()), getYearsPerScreen()), []);

  return {
    date,
    activeYear: readDay(date).year,
    listOfYears,
    handleYearSelect: (chosen: number) => navigateToView(TouchViewMode.YEAR, stepToYear(date, chosen)),
  };
}
