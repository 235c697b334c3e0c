import { format } from 'date-fns';
import { memo } from 'react';
import { preventDefaultHandler } from '@/client/screen';
import { toClockDate } from '@/foundation/dates';
import { StripCalendar, type StripCalendarProps } from './strip-calendar';

export const StripDatePicker = memo(function DatePicker(props: StripCalendarProps) {
  const { value, viewDate } = props;
  return (
    <form onSubmit={preventDefaultHandler}>
      <StripCalendar
        data-value={value}
        data-view-value={viewDate && format(toClockDate(viewDate), 'LLLL')}
        {...props}
      />
    </form>
  );
});
