import { type EventClient, fetchSeries } from '@/client/models';
import { getAccountTimezone } from '@/config/user-time';
import { MS_IN_DAY } from '@/foundation/dates';

/** In a yearly series, too, the next time is not farther away. */
const REACH_MS = 2 * 366 * MS_IN_DAY;

interface TimeUri {
  uid: string;
  calendar: string;
  recurrenceID: string;
}

/** Gives the first time that a series has after one that was taken out. */
export async function findNextTime(client: EventClient, uri: TimeUri): Promise<string | undefined> {
  const [series, { buildSchedule }] = await Promise.all([
    fetchSeries(client, uri),
    import('@/offline/backend/recurrence/schedule'),
  ]);
  const former = Date.parse(uri.recurrenceID);
  const [next] = series?.recurrence
    ? buildSchedule(series, getAccountTimezone()).between(former, former + REACH_MS, 1)
    : [];
  return next === undefined ? undefined : new Date(next).toISOString();
}

/** What a time is called by now that others have moved with its series. */
export async function findMovedTime(client: EventClient, uri: TimeUri): Promise<string | undefined> {
  const [series, code] = await Promise.all([
    fetchSeries(client, uri),
    import('@/offline/backend/recurrence/find-moved-time'),
  ]);
  return series ? code.findMovedTime(series, uri.recurrenceID, getAccountTimezone()) : undefined;
}
