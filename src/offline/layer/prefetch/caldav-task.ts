/*
 * Compares the calendars' etags with the local copy and works down from there: new calendars are
 * fetched whole, changed ones are compared event by event, and unchanged ones get the months they
 * still lack. The revision and the sync bound are read once at the start, and the later steps work
 * with both. The calendar etags are written near the end, after the awaited fetches and deletions,
 * so a run that stops earlier leaves them unwritten and the next one has to compare again.
 */
import { chunk } from 'es-toolkit';
import { MS_IN_MINUTE } from '@/foundation/dates';
import type { EventReference, ServerEvent } from '@/offline/backend';
import type { SyncBound } from '../meta/meta-service';
import type { AnswerBase } from '../queue/local-changes';
import { reportFailure } from '../report-failure';
import { URIS_PER_REQUEST } from '../services/page-event-service';
import { FetchCalendarsEtags5XXError } from './offline-fetch-service';
import type { PrefetchRun } from './prefetch-run';

/**
 * Calendar uids sorted by the work they need. When the etags could not be had, all calendars count
 * as added and the other lists are empty.
 */
interface CalendarsDiff {
  added: string[];
  updated: string[];
  unchanged: string[];
  deleted: string[];
  /** To be stored once the events are. */
  etags: { uid: string; etag: string }[];
}

/** Brings calendars and events up to date, fetching only what has changed. */
export async function runCaldavTask(run: PrefetchRun): Promise<void> {
  const { caldavService, changes, localCopy, metaService } = run.services;
  run.logger.info('fetch calDAV resources');
  const endComparison = await localCopy.beginComparison();
  const base = await changes.getAnswerBase();
  const { revision, heldBack, doubtful } = base;
  const bound = await run.getMaxSyncBound();
  const write = (work: () => Promise<unknown>) =>
    run.makeAbortable(() => changes.storeAnswer({ revision }, work));

  const { added, updated, unchanged, deleted, etags } = await diffCalendars(run, revision);
  // An empty group yields `false`, which Promise.all lets through. Of the four results just the
  // event tags are used below.
  const [eventTags] = await Promise.all([
    fetchEventTags(run, updated, bound),
    added.length > 0 && fetchAllEvents(run, added, { bound }),
    unchanged.length > 0 && fetchNewMonths(run, unchanged, bound),
    deleted.length > 0 && write(() => caldavService.deleteCalendars({ uids: deleted })),
  ]);

  // Events held back are taken out of the tags, and `keptUids` names them to the diff, since the
  // list no longer does. Doubtful ones stay in the list but lose the server's time.
  const events = eventTags
    .filter(({ uri }) => !heldBack.hasEvent(uri.eventUID, uri.calendarUID))
    .map((tag) => (doubtful.includes(tag.uri.eventUID) ? { ...tag, updatedAt: '' } : tag));
  const diff = await run.makeAbortable(() =>
    caldavService.diffEventsByEtags({
      calendars: updated,
      events,
      syncBound: bound,
      keptUids: heldBack.events,
    }),
  );
  await Promise.all([
    diff.deleted.length > 0 && write(() => caldavService.deleteEventsByOids({ oids: diff.deleted })),
    fetchByReference(run, [...diff.added, ...diff.updated]),
    fetchDoubtfulOutside(run, base, bound),
    deleteCandidates(run, diff.candidatesToDelete),
  ]);

  // The bound depends on the settings and the current day, so either may have moved it during the
  // fetches. In that case the whole comparison starts over before any etag is written.
  const { past, future } = await run.getMaxSyncBound();
  // The tags would vouch for months that the person has asked for meanwhile.
  if (past !== bound.past || future !== bound.future) return runCaldavTask(run);
  if (etags.length > 0) await caldavService.writeCalendarEtags({ calendars: etags });
  if (await metaService.hasCopyOnlyBegun()) await changes.applyQueued();
  await metaService.markCaldavApiResourceSyncDone(revision, bound);
  await changes.noteCompared(base);
  endComparison();
}

async function diffCalendars(run: PrefetchRun, revision: number): Promise<CalendarsDiff> {
  const { caldavService, changes, context, fetchService, metaService } = run.services;
  let calendars: CalendarsDiff['etags'];
  try {
    // Nothing waits for storage here: the etags are needed for the comparison and are written by
    // the caller at the end.
    calendars = await fetchService.fetchCalendarsEtags({ controller: run.controller });
  } catch (error) {
    if (!(error instanceof FetchCalendarsEtags5XXError)) throw error;
    reportFailure(context, run.logger, 'failed to fetch calendars etags', error, {
      issueKey: 'offline-sync',
      ignore: ['network'],
      keys: { action: 'fetch-etags' },
    });
    run.logger.warn('fallback to fetch all calendars');
    // With no etags to compare, each calendar is treated as new and its events are fetched for the
    // whole bound. `deleted` and `etags` stay empty, so this path removes no calendar and records
    // no etag.
    const all = await fetchService.fetchCalendars(run.stored);
    return { added: all.map(({ uid }) => uid), updated: [], unchanged: [], deleted: [], etags: [] };
  }

  changes.startComparison();
  const diff = await run.makeAbortable(() => caldavService.diffCalendarsByEtags({ calendars }));
  // Awaited so that the calendars are stored before the caller asks for events in them.
  await fetchService.fetchCalendars(run.stored);
  // A change that the server has refused moves no tag there, and still has to be undone here.
  const isTouched = ((await metaService.getSyncInfo()).caldav.revision ?? 0) !== revision;
  const known = calendars.map(({ uid }) => uid).filter((uid) => !diff.added.includes(uid));
  const updated = isTouched ? known : diff.updated;
  const etags = calendars.filter(({ uid }) => diff.added.includes(uid) || updated.includes(uid));
  const unchanged = known.filter((uid) => !updated.includes(uid));
  return { ...diff, updated, unchanged, etags };
}

async function fetchEventTags(run: PrefetchRun, calendars: readonly string[], bound: SyncBound) {
  if (calendars.length === 0) return [];
  const { context, fetchService } = run.services;
  // No `starts` is given, so the walk covers the whole bound outwards from today.
  const answers = await run.makeIntervalSteps(
    (interval) => fetchService.fetchEventsEtags(interval, calendars, { controller: run.controller }),
    { bound, step: context.settings.etagIntervalStep },
  );
  return answers
    .flatMap(({ events }) => events)
    .map(({ uid, calendar, recurrenceID, updatedAt }) => ({
      uri: { eventUID: uid, calendarUID: calendar.uid, recurrenceID },
      updatedAt,
    }));
}

/** What was undone may lie where nothing is compared, but where the device shows it all the same. */
async function fetchDoubtfulOutside(
  run: PrefetchRun,
  { doubtful, heldBack }: AnswerBase,
  { past, future }: SyncBound,
): Promise<void> {
  const { eventService, fetchService } = run.services;
  const copies = await Promise.all(doubtful.map((uid) => eventService.findCopies(uid)));
  const outside = copies
    .flat()
    .filter(({ uid, calendarID }) => !heldBack.hasEvent(uid, calendarID))
    .filter(({ fromTs, toTs }) => fromTs >= future || toTs <= past);
  await Promise.all(
    outside.map(({ calendarID, fromTs, toTs }) => {
      // The extra minute keeps the interval from being empty for a copy without length: 10:00 to
      // 10:00 becomes 10:00 to 10:01.
      const interval = { from: new Date(fromTs), to: new Date(toTs + MS_IN_MINUTE) };
      return fetchService.fetchEvents(interval, [calendarID], run.stored);
    }),
  );
}

function keepAttachments({ services }: PrefetchRun, events: readonly ServerEvent[]): void {
  services.context.scheduleSaveFromEvents?.(events, 'caldav-sync');
}

async function fetchAllEvents(
  run: PrefetchRun,
  calendars: readonly string[],
  range: { bound: SyncBound; starts?: SyncBound },
): Promise<void> {
  const { fetchService } = run.services;
  await run.makeIntervalSteps(
    async (interval) => keepAttachments(run, await fetchService.fetchEvents(interval, calendars, run.stored)),
    range,
  );
}

/** Time goes on: months have come within reach since the last sync, and a calendar's tag says nothing of them. */
async function fetchNewMonths(
  run: PrefetchRun,
  calendars: readonly string[],
  bound: SyncBound,
): Promise<void> {
  const { bound: synced } = (await run.services.metaService.getSyncInfo()).caldav;
  // After a long break the synced part may end before the bound begins. With days 0 to 60 synced
  // and a bound of 100 to 220, the walk forward starts at 100 instead of 60. Without a synced
  // bound, `starts` stays undefined and everything is fetched.
  const starts = synced && { past: synced.past, future: Math.max(synced.future, bound.past) };
  await fetchAllEvents(run, calendars, { bound, starts });
}

async function fetchByReference(run: PrefetchRun, references: readonly EventReference[]): Promise<void> {
  const { fetchService } = run.services;
  // The chunks go out together, without the pauses of the interval walk. No references means no
  // request.
  await Promise.all(
    chunk(references, URIS_PER_REQUEST).map(async (uris) =>
      keepAttachments(run, await fetchService.fetchEventsByUris(uris, run.stored)),
    ),
  );
}

/** A series that could not be looked up has to be looked at again, so the tags must stay as they are. */
async function deleteCandidates(run: PrefetchRun, fromDiff: [string, EventReference][]): Promise<void> {
  const { eventService } = run.services;
  // Those of calendars that were fetched whole cannot wait either: the page may end, and the tags would stay.
  const candidates = [...new Map([...eventService.takeCandidatesToDelete(), ...fromDiff])];
  if (candidates.length === 0) return;
  // The results come settled, so a failed lookup does not reject by itself. Throwing its reason
  // fails the task before the etags are written.
  const results = await run.makeAbortable(() => eventService.deleteNotExistingCandidatesByQuery(candidates));
  for (const result of results) if (result.status === 'rejected') throw result.reason;
}
