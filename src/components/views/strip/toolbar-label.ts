/*
 * Words the two-part toolbar label, either for the strip's month or for the days the page shows.
 */
import { format } from 'date-fns';
import { TouchViewMode } from '@/config';
import { formatDateRangeText, getWeekdayName } from '@/config/date-texts';
import { type CalendarDate, readDay, toClockDate } from '@/foundation/dates';
import { capitalize } from '@/foundation/text';
import { getVisibleInterval } from '@/ui/view-state';

interface ToolbarLabel {
  title: string;
  subtitle: string;
}

export function getMonthLabel(month: CalendarDate): ToolbarLabel {
  // `LLLL` is the stand-alone month name, which in languages with cases can differ from the `MMMM`
  // used beside a day number.
  return { title: capitalize(format(toClockDate(month), 'LLLL')), subtitle: String(readDay(month).year) };
}

/** Without the strip nothing else says which days are shown. */
export function getPageLabel(viewMode: TouchViewMode, viewDate: CalendarDate): ToolbarLabel {
  // The title ends in a comma because the weekday follows as the subtitle.
  if (viewMode === TouchViewMode.DAY)
    return { title: format(toClockDate(viewDate), 'd MMMM,'), subtitle: getWeekdayName(viewDate) };
  const { from, to } = getVisibleInterval(viewMode, viewDate);
  return { title: formatDateRangeText(from, to, { shortMonthOnShowYear: true }), subtitle: '' };
}
