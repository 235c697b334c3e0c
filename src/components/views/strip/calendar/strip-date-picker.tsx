/*
 * Wraps the strip in a form whose submit is prevented, and adds the chosen day and the shown
 * month's name as data attributes.
 */
import { format } from 'date-fns';
import { toClockDate } from '@/foundation/dates';
import { preventDefaultHandler } from '@/ui/screen';
import { StripCalendar, type StripCalendarProps } from './strip-calendar';

export function StripDatePicker(props: StripCalendarProps) {
  const { value, viewDate } = props;
  return (
    <form onSubmit={preventDefaultHandler}>
      <StripCalendar data-value={value} data-view-value={format(toClockDate(viewDate), 'LLLL')} {...props} />
    </form>
  );
}
