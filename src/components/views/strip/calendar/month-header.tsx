/*
 * Fits the kit's month header to the strip: the date is converted on its way in and out, and the
 * two arrows become steps of -1 and 1. They go to onPage rather than onChange, so they turn the
 * page just as a swipe does.
 */
import { type CalendarDate, toCalendarDate, toClockDate } from '@/foundation/dates';
import { CalendarHeader } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import type { PageStep } from './week-sets';

interface MonthHeaderProps {
  viewDate: CalendarDate;
  onChange: (day: CalendarDate) => void;
  onPage: (step: PageStep) => void;
}

export function MonthHeader({ viewDate, onChange, onPage }: MonthHeaderProps) {
  return (
    <CalendarHeader
      disablePickers
      viewDate={toClockDate(viewDate)}
      onChange={(date) => onChange(toCalendarDate(date))}
      onPrevMonth={() => onPage(-1)}
      onNextMonth={() => onPage(1)}
      prevMonthProps={getTestIdProps('date-picker-prev')}
      nextMonthProps={getTestIdProps('date-picker-next')}
      {...getTestIdProps('calendar-header-month')}
    />
  );
}
