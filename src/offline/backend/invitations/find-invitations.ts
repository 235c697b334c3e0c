/*
 * Lists the events that still have the status NEEDS_ACTION, sorted by start. One read-only
 * transaction fetches the waiting single events, overrides and masters, and then the overrides of
 * those masters. Afterwards each waiting master is reduced to one occurrence at most, while the
 * others are passed on as they are.
 */
import { groupBy, sortBy } from 'es-toolkit';
import { MS_IN_DAY } from '@/foundation/dates';
import { type DbTransaction, inTransaction, type TableStore } from '@/storage/db';
import { AttendeeStatus } from '../api/enums';
import type { UserMoment } from '../dates/user-moment';
import type { EventRecord, RecurrenceKind } from '../events/event-record';
import { makeOid } from '../events/event-uri';
import { toVirtualOccurrence } from '../events/to-virtual-occurrence';
import { withEqualities } from '../queries/with-equalities';
import { createOverrideFinder } from '../recurrence/create-override-finder';
import { expandOccurrences } from '../recurrence/expand-occurrences';

/** Far enough for whatever comes once a year. */
const LOOK_AHEAD_MS = 366 * MS_IN_DAY;

/** The next occurrence of a series that has not been answered by itself. */
function findNearestMasterOccurrence(
  master: EventRecord,
  overrides: readonly EventRecord[],
  { now, timezone }: UserMoment,
): EventRecord | undefined {
  const findOverride = createOverrideFinder(master, overrides, timezone);
  const isWaiting = ({ status, fromTs }: EventRecord) =>
    status === AttendeeStatus.NEEDS_ACTION && fromTs >= now;
  const [nearest] = expandOccurrences(master, {
    interval: { from: now, to: now + LOOK_AHEAD_MS },
    limit: 1,
    // An override that is answered or has begun rejects its start, so the limit of 1 is left for a
    // later one. With the 5th and 6th accepted by themselves, a daily series yields the 7th.
    filter: (start) => {
      const override = findOverride(start);
      return !override || isWaiting(override);
    },
    transform: (start) => findOverride(start) ?? toVirtualOccurrence(master, start, timezone),
    timezone,
  });
  return nearest;
}

/** What waits for the user's answer, in time order: of a series that has none, the nearest occurrence. */
export async function findInvitations(
  store: TableStore<EventRecord>,
  moment: UserMoment,
): Promise<EventRecord[]> {
  const findWaiting = (recurrenceKind: RecurrenceKind, from: number, transaction: DbTransaction) => {
    const key = { status: AttendeeStatus.NEEDS_ACTION, recurrenceKind };
    return store.find({
      index: 'statusIndex',
      range: ({ bound }) => bound({ ...key, fromTs: from }, { ...key, fromTs: Number.POSITIVE_INFINITY }),
      search: withEqualities(key),
      transaction,
    });
  };

  const found = await inTransaction(store, 'readonly', async (transaction) => {
    // Single events and overrides count from now on, but masters from any time: a series that
    // began a year ago can still have an occurrence tomorrow.
    const [singles, waitingOverrides, masters] = await Promise.all([
      findWaiting('no', moment.now, transaction),
      findWaiting('override', moment.now, transaction),
      findWaiting('master', Number.NEGATIVE_INFINITY, transaction),
    ]);
    // Overrides are fetched here whatever their status, because the answered ones have to hide
    // their starts in the expansion.
    const chains = masters.map(({ uid, calendarID }) => ({ uid, calendarID, recurrenceKind: 'override' }));
    const overrides = await store.find({ index: 'overridesIndex', keys: chains, transaction });
    // Overrides of a waiting master are left to its expansion. Listed here as well, they could
    // show one series several times.
    const waiting = new Set(masters.map(({ oid }) => oid));
    // One was moved since its series was answered, or somebody is invited to it alone.
    const alone = waitingOverrides.filter(({ uid, calendarID }) => !waiting.has(makeOid(uid, calendarID)));
    return { singles: [...singles, ...alone], masters, overrides };
  });

  const overridesByMaster = groupBy(found.overrides, ({ uid, calendarID }) => makeOid(uid, calendarID));
  // A master without a waiting occurrence in the next 366 days adds nothing to the list.
  const occurrences = found.masters.flatMap(
    (master) => findNearestMasterOccurrence(master, overridesByMaster[master.oid] ?? [], moment) ?? [],
  );
  return sortBy([...found.singles, ...occurrences], ['fromTs']);
}
