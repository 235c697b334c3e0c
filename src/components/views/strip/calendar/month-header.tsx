import { getTestIdProps } from '@/client/test-attributes';
import { CalendarHeader } from '@/kit';
import type { PageStep } from './week-sets';

interface MonthHeaderProps {
  viewDate: Date;
  onChange: (date: Date) => void;
  onPage: (step: PageStep) => void;
}

export function MonthHeader({ viewDate, onChange, onPage }: MonthHeaderProps) {
  return (
    <CalendarHeader
      disablePickers
      viewDate={viewDate}
      onChange={onChange}
      onPrevMonth={() => onPage(-1)}
      onNextMonth={() => onPage(1)}
      prevMonthProps={getTestIdProps('date-picker-prev')}
      nextMonthProps={getTestIdProps('date-picker-next')}
      {...getTestIdProps('calendar-header-month')}
    />
  );
}
