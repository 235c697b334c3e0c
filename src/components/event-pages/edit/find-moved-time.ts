import { type EventClient, fetchSeries } from '@/client/models';
import { getAccountTimezone } from '@/config/user-time';
import { MS_IN_DAY } from '@/foundation/dates';

/** In a yearly series, too, the next time and the one before are not farther away. */
const REACH_MS = 2 * 366 * MS_IN_DAY;

interface TimeUri {
  uid: string;
  calendar: string;
  recurrenceID: string;
}

async function loadSeries(client: EventClient, uri: TimeUri) {
  const [series, { buildSchedule }] = await Promise.all([
    fetchSeries(client, uri),
    import('@/offline/backend/recurrence/schedule'),
  ]);
  return { series, buildSchedule, timezone: getAccountTimezone(), former: Date.parse(uri.recurrenceID) };
}

/** Gives the first time that a series has after one that was taken out. */
export async function findNextTime(client: EventClient, uri: TimeUri): Promise<string | undefined> {
  const { series, buildSchedule, timezone, former } = await loadSeries(client, uri);
  const [next] = series?.recurrence
    ? buildSchedule(series, timezone).between(former, former + REACH_MS, 1)
    : [];
  return next === undefined ? undefined : new Date(next).toISOString();
}

/**
 * A series that was moved calls its times by other names. Gives the one that a time has now; nothing for a time that was
 * taken out, or that the series has lost with its end.
 */
export async function findMovedTime(client: EventClient, uri: TimeUri): Promise<string | undefined> {
  const { series, buildSchedule, timezone, former } = await loadSeries(client, uri);
  if (!series?.recurrence) return undefined;
  // With those that were taken out, and as if it went on: else the neighbours of a deleted time would pass for it.
  const endless = { ...series.recurrence, count: null, until: null, exdates: [] };
  const [nearest = former, next = nearest] = buildSchedule({ ...series, recurrence: endless }, timezone)
    .between(former - REACH_MS, former + REACH_MS)
    .sort((a, b) => Math.abs(a - former) - Math.abs(b - former));
  // Beyond the middle between two times it may have been either of them.
  const isSure = nearest !== former && 2 * Math.abs(nearest - former) < Math.abs(next - nearest);
  const isThere = isSure && buildSchedule(series, timezone).between(nearest, nearest).length > 0;
  return isThere ? new Date(nearest).toISOString() : undefined;
}
