import type { CalendarEvent, SavedValues } from '@/client/models';
import { RecurrenceRange } from '@/config';
import { getAccountTimezone } from '@/config/user-time';
import { type Interval, SAME_NIGHT_MS } from '@/foundation/dates';
import type { EventRecord } from '@/offline/backend';
import { occursAt, toClockDay, toEndless } from '@/offline/backend/recurrence';
import { getEventUri, getRange, renameTime } from './change-subject';

type Times = Partial<Interval<string>>;

interface SentNight {
  base?: SavedValues;
  event?: Times;
}

interface NightSeries {
  /** What the server finds by the name that the change gives to one of its times. */
  named: CalendarEvent | null | undefined;
  known: EventRecord | undefined;
  askSeries: () => Promise<CalendarEvent | null | undefined>;
}

/**
 * For a change that names a time of a series which was `known` at other hours, on the other side of midnight: by its day, which
 * names it otherwise, it would be taken for the night before or after. Gives the variables with the start that it has now;
 * nothing in any other case.
 */
export async function renameNight(
  variables: Record<string, unknown>,
  { named, known, askSeries }: NightSeries,
): Promise<Record<string, unknown> | undefined> {
  const { recurrenceID } = getEventUri(variables);
  const isNamed = Date.parse(named?.recurrenceID ?? '') === Date.parse(recurrenceID ?? '');
  const series = recurrenceID && known && !isNamed && (await askSeries());
  if (!series) return undefined;
  const timezone = getAccountTimezone();
  const distance = Date.parse(series.from) - Date.parse(known.from);
  const move = (time = '') => new Date(Date.parse(time) + distance).toISOString();
  const start = move(recurrenceID);
  const toDay = (time: string) => toClockDay(time, series, timezone);
  const isNight = Math.abs(distance) < SAME_NIGHT_MS && toDay(start) !== toDay(recurrenceID);
  if (!isNight || !occursAt(toEndless(series), start, timezone)) return undefined;
  const renamed = renameTime(variables, recurrenceID, start);
  const { base, event }: SentNight = variables;
  // Of hours for more than one night, those that others have given to all since are the newer word.
  if (!base?.from || getRange(variables) !== RecurrenceRange.ONE) return renamed;
  const follow = <T extends Times>(times: T): T => ({ ...times, from: move(times.from), to: move(times.to) });
  const isStartKept = event?.from === base.from;
  return { ...renamed, base: follow(base), event: event && isStartKept ? follow(event) : event };
}
