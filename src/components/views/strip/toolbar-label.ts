import { format } from 'date-fns';
import { getVisibleInterval } from '@/client/view-state';
import { TouchViewMode } from '@/config';
import { formatDateRangeText, getWeekdayName } from '@/config/date-texts';
import { capitalize } from '@/foundation/text';

interface ToolbarLabel {
  title: string;
  subtitle: string;
}

export function getMonthLabel(monthDate: Date): ToolbarLabel {
  return { title: capitalize(format(monthDate, 'LLLL')), subtitle: format(monthDate, 'yyyy') };
}

/** Without the strip nothing else says which days are shown. */
export function getPageLabel(viewMode: TouchViewMode, viewDate: Date): ToolbarLabel {
  if (viewMode === TouchViewMode.DAY)
    return { title: format(viewDate, 'd MMMM,'), subtitle: getWeekdayName(viewDate) };
  const { from, to } = getVisibleInterval(viewMode, viewDate);
  return { title: formatDateRangeText(from, to, { shortMonthOnShowYear: true }), subtitle: '' };
}
