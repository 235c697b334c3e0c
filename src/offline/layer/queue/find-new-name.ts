import type { CalendarEvent } from '@/client/models';
import { getAccountTimezone } from '@/config/user-time';
import type { EventRecord } from '@/offline/backend';
import { findMovedTime, toEndless } from '@/offline/backend/recurrence';

interface NamedTime {
  /** What the server finds by that name. */
  named: CalendarEvent | null | undefined;
  /** Its series when it was called so. */
  known: EventRecord | undefined;
  askSeries: () => Promise<CalendarEvent | null | undefined>;
}

const toMoment = (recurrenceID: string | null | undefined) => Date.parse(recurrenceID ?? '');

/**
 * The server finds a time of a series by its day. Where others have moved the series, that may be no time or another one, such
 * as the night before. Gives what it is called by now; nothing where the server finds it.
 */
export async function findNewName(
  recurrenceID: string | null | undefined,
  { named, known, askSeries }: NamedTime,
): Promise<string | undefined> {
  if (!recurrenceID || !known || toMoment(named?.recurrenceID) === toMoment(recurrenceID)) return undefined;
  const series = await askSeries();
  // One that was taken out still has a name. By the old one, another one would be changed.
  const current = series && findMovedTime(toEndless(series), recurrenceID, getAccountTimezone(), known);
  const isFound = [named?.recurrenceID, recurrenceID].some((name) => toMoment(name) === toMoment(current));
  return current && !isFound ? current : undefined;
}
