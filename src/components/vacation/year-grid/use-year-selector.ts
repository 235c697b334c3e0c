import { setYear } from 'date-fns';
import { chunk } from 'es-toolkit';
import { useMemo } from 'react';
import { useParams } from 'react-router';
import { useNavigateToView, useToday } from '@/client/view-state';
import { buildYearList, getYearsPerScreen } from '@/components/services';
import { TouchViewMode } from '@/config';
import { dateFromYmd } from '@/navigation';

/** The 29th of February becomes the 28th, not the 1st of March. */
function moveToYear(date: Date, year: number): Date {
  const moved = setYear(date, year);
  if (moved.getMonth() !== date.getMonth()) moved.setDate(0);
  return moved;
}

export function useYearSelector() {
  // The router's parameters, not the address: while the next page loads, this one is still on the screen.
  const { year, month, day } = useParams();
  const today = useToday();
  const navigateToView = useNavigateToView();
  const date = dateFromYmd(year, month, day) ?? today;
  const listOfYears = useMemo(() => chunk(buildYearList(getYearsPerScreen()), getYearsPerScreen()), []);

  return {
    activeYear: date.getFullYear(),
    listOfYears,
    handleYearSelect: (chosen: number) => navigateToView(TouchViewMode.YEAR, moveToYear(date, chosen)),
  };
}
