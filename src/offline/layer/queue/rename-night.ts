import type { CalendarEvent, SavedValues } from '@/client/models';
import { getAccountTimezone } from '@/config/user-time';
import { MS_IN_DAY } from '@/foundation/dates';
import type { EventRecord } from '@/offline/backend';
import { occursAt, toClockDay, toEndless } from '@/offline/backend/recurrence';
import { renameTime } from './change-subject';

/**
 * For a change of one time of a series that was `known` at other hours, on the other side of midnight: by its day, which names
 * it otherwise, it would be taken for the night before or after. Gives the variables with the start that it has now; nothing
 * in any other case.
 */
export function renameNight(
  variables: Record<string, unknown>,
  recurrenceID: string,
  series: CalendarEvent,
  known: EventRecord,
): Record<string, unknown> | undefined {
  const timezone = getAccountTimezone();
  const distance = Date.parse(series.from) - Date.parse(known.from);
  const move = (time = '') => new Date(Date.parse(time) + distance).toISOString();
  const start = move(recurrenceID);
  const toDay = (time: string) => toClockDay(time, series, timezone);
  const isNight = Math.abs(distance) < MS_IN_DAY / 2 && toDay(start) !== toDay(recurrenceID);
  if (!isNight || !occursAt(toEndless(series), start, timezone)) return undefined;
  const { base }: { base?: SavedValues } = variables;
  const seen = base?.from && { base: { ...base, from: move(base.from), to: move(base.to) } };
  return { ...renameTime(variables, recurrenceID, start), ...seen };
}
