import { CalendarType } from '@/config';
import { toShownLine } from '@/foundation/text';
import { getCalendarTitle } from '@/ui/text';
import type { ListedCalendar } from './calendar';

/**
 * People share calendars of the same name, such as the first one of each. Those of others then name their owner, and do so
 * first: a narrow row cuts off the end.
 */
export function getDistinctTitle(
  { uid, title, type, owner }: ListedCalendar,
  calendars: readonly ListedCalendar[],
): string {
  const shown = getCalendarTitle(title);
  const isShared = type === CalendarType.SHARED || type === CalendarType.SHARED_BY_TOKEN;
  const hasNamesake = calendars.some((other) => other.uid !== uid && getCalendarTitle(other.title) === shown);
  return isShared && hasNamesake ? `${toShownLine(owner.name || owner.email)} · ${shown}` : shown;
}
