import { addDays, startOfDay } from 'date-fns';
import { compact, last } from 'es-toolkit';
import { FROM_SERVER } from '@/client/graphql';
import { type EventURI, FetchEvents, type FetchEventsVariables } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { type CalendarEvent, type EventClient, fetchSeries, getEventsVariables } from '@/client/models';
import { getAccountTimezone } from '@/config/user-time';
import { type Interval, MS_IN_DAY, shiftFromTimezone, shiftToTimezone } from '@/foundation/dates';
import { buildSchedule, getLastStart, type Series, toEndless } from '@/offline/backend/recurrence';
import { createPartFinder, type KnownSeries } from './part-finder';

/** In a yearly series, too, the next time is not farther away. */
const REACH_MS = 2 * 366 * MS_IN_DAY;
const LONGEST_PERIOD_MS = 31 * MS_IN_DAY;

/** What the device had before others went on. */
export interface KnownBefore {
  readSeries?: () => Promise<KnownSeries | null | undefined>;
  /** Of the events' calendar. */
  readEvents?: (days: FetchEventsVariables) => Promise<readonly CalendarEvent[] | undefined>;
  /** What an earlier attempt at a change may have called it. */
  title?: string | undefined;
  /** Series begin there that may be parts, too, if others have changed more of them. */
  onDoubt?: ((uids: readonly string[]) => void) | undefined;
  /**
   * A series of another title is no part then: a deletion must not hit what others may have put in the place of one that
   * they have ended.
   */
  isTitleNeeded?: boolean | undefined;
}

/** A series that has times of a former one. */
export interface Part {
  series: CalendarEvent;
  /** These times as they were. */
  before?: Series | null | undefined;
}

interface Loss {
  former: KnownSeries;
  /** Where the first of the lost times may be by now. */
  around: Interval;
  before?: Series;
}

/** What the server does not tell is no verdict on the change for which it was asked. */
export const skipRefusal = (error: unknown) => {
  if (!getRefusalType(error)) throw error;
  return null;
};

export const findNextStart = (series: Series, after: number, timezone: string): number | undefined =>
  buildSchedule(series, timezone).between(after + 1, after + REACH_MS, 1)[0];

/** Others may have given it another day, too: it is looked for up to its neighbours. */
function getLoss(former: KnownSeries, end: number, timezone: string): Loss | undefined {
  const endless = toEndless(former);
  const [next, second] = buildSchedule(endless, timezone).between(end + 1, end + REACH_MS, 2);
  if (next === undefined) return undefined;
  const period = Math.min((second ?? Number.POSITIVE_INFINITY) - next, LONGEST_PERIOD_MS);
  return {
    former,
    // A day longer: the first one may have been taken out.
    around: { from: new Date(next - period + 1), to: new Date(next + period + MS_IN_DAY) },
    before: { ...endless, from: new Date(next).toISOString() },
  };
}

function getDayOf(time: number, timezone: string): Interval {
  const start = startOfDay(shiftToTimezone(new Date(time), timezone));
  return {
    from: shiftFromTimezone(start, timezone),
    to: shiftFromTimezone(addDays(start, 1), timezone),
  };
}

async function readCached(client: EventClient, variables: FetchEventsVariables) {
  const { data } = await client.query({ query: FetchEvents, variables, fetchPolicy: 'cache-only' });
  return data?.events;
}

/**
 * Whoever changes a time of a series with all that follow makes a series of its own of these. Gives all that have come of
 * one so, itself the first as long as it is there. Nobody says which these are: they have its organizer, and its title or its
 * hours and rule, and begin where the one before ends or, where nothing is left of that, are not among what the device has
 * known.
 */
export async function listParts(
  client: EventClient,
  { uid, calendar, recurrenceID }: EventURI,
  known: KnownBefore = {},
): Promise<Part[]> {
  const { readSeries, readEvents = (days) => readCached(client, days) } = known;
  const timezone = getAccountTimezone();
  const asked = Date.parse(recurrenceID ?? '');
  const toVariables = (days: Interval) =>
    getEventsVariables({ ...days, calendars: [calendar], firstAttendees: 1 });
  const [series, before] = await Promise.all([
    fetchSeries(client, { uid, calendar }).catch(skipRefusal),
    readSeries?.(),
  ]);
  const parts: Part[] = series ? [{ series, before }] : [];

  async function findFirstLoss(): Promise<Loss | undefined> {
    if (before) return getLoss(before, Date.parse(before.from) - 1, timezone);
    const around = getDayOf(asked, timezone);
    const former = (await readEvents(toVariables(around)))?.find((event) => event.uid === uid);
    return former && { former, around };
  }

  async function findSuccessor({ former, around, before: lost }: Loss): Promise<Part | undefined> {
    const variables = toVariables(around);
    const earlier = parts.length > 0 ? [] : await readEvents(variables);
    if (!earlier) return undefined;
    const answer = await client
      .query({ query: FetchEvents, variables, fetchPolicy: 'no-cache', context: FROM_SERVER })
      .catch(skipRefusal);
    if (!answer) return undefined;
    const others = [uid, ...parts.map((part) => part.series.uid), ...earlier.map((event) => event.uid)];
    const titles = [former.title, before?.title, known.title];
    const { isCandidate, choose } = createPartFinder({
      former,
      lost,
      titles,
      isTitleNeeded: Boolean(known.isTitleNeeded),
      isGone: parts.length === 0,
      timezone,
    });
    const candidates = answer.data.events.filter(
      (event) => Boolean(event.recurrenceID) && !others.includes(event.uid) && isCandidate(event),
    );
    const uids = [...new Set(candidates.map((event) => event.uid))];
    const found = await Promise.all(
      uids.map((other) => fetchSeries(client, { uid: other, calendar }).catch(skipRefusal)),
    );
    const begun = compact(found).filter(
      ({ from }) => !lost || (Date.parse(from) >= +around.from && addDays(new Date(from), 1) < around.to),
    );
    const successor = choose(begun);
    if (successor) return { series: successor, before: lost };
    if (begun.length > 0) known.onDoubt?.(begun.map((series) => series.uid));
    return undefined;
  }

  async function findLoss(): Promise<Loss | undefined> {
    const latest = last(parts)?.series;
    if (!latest) return findFirstLoss();
    const end = getLastStart(latest, timezone);
    if (end === null) return undefined;
    const isMore = asked > end || (before && findNextStart(before, end, timezone) !== undefined);
    return isMore ? getLoss(latest, end, timezone) : undefined;
  }

  for (let loss = await findLoss(); loss; loss = await findLoss()) {
    const part = await findSuccessor(loss);
    if (!part) break;
    parts.push(part);
  }
  return parts;
}
