import { type EventClient, fetchSeries } from '@/client/models';
import { getAccountTimezone } from '@/config/user-time';
import { MS_IN_DAY } from '@/foundation/dates';

/** In a yearly series, too, the next time and the one before are not farther away. */
const REACH_MS = 2 * 366 * MS_IN_DAY;

/**
 * A series that was moved calls its times by other names. Gives the one that a time has now; nothing for a time that was
 * taken out, or that the series has lost with its end.
 */
export async function findMovedTime(
  client: EventClient,
  uri: { uid: string; calendar: string; recurrenceID: string },
): Promise<string | undefined> {
  const [series, { buildSchedule }] = await Promise.all([
    fetchSeries(client, uri),
    import('@/offline/backend/recurrence/schedule'),
  ]);
  if (!series?.recurrence) return undefined;
  const timezone = getAccountTimezone();
  const former = Date.parse(uri.recurrenceID);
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
