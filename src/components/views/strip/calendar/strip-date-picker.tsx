import { format } from 'date-fns';
import { memo } from 'react';
import { preventDefaultHandler } from '@/client/screen';
import { toIsoDate } from '@/foundation/dates';
import { StripCalendar, type StripCalendarProps } from './strip-calendar';

export const StripDatePicker = memo(function DatePicker(props: StripCalendarProps) {
  const { value, viewDate } = props;
  return (
    <form onSubmit={preventDefaultHandler}>
      <StripCalendar
        data-value={toIsoDate(value)}
        data-view-value={viewDate && format(viewDate, 'LLLL')}
        {...props}
      />
    </form>
  );
});
