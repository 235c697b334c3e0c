import { EntityStore } from '@apollo/client/cache';
import {
  type ApolloCache,
  type FieldFunctionOptions,
  type FieldPolicy,
  isReference,
  type NormalizedCacheObject,
  type Reference,
  type StoreObject,
  type StoreValue,
} from '@apollo/client/core';
import { AttendeeStatus } from '@/config';
import { MAX_FIRST_EVENTS, USE_USER_TIMEZONE_FOR_EVENTS_CACHE_KEYS } from '@/config/constants';
import { registerDevtools } from '@/config/devtools';
import { isIntervalInside, toTimestamp } from '@/foundation/dates';
import { hasKeys, isArray } from '@/foundation/guards';
import { coreLoggerDispatchIgnoredError, getGlobalVexorSync } from '@/foundation/page';
import type { FetchEventsAnswer, FetchEventsVariables } from '../documents';
import { getStoredNumber, getStoredReach } from './answer-order';
import {
  type FetchedInterval,
  isValidInterval,
  mergeEventIntervals,
  type TimeInterval,
} from './event-intervals';
import { isEventInInterval, toAskedInterval } from './event-overlap';
import { storeEvents } from './events-answer';
import { logCacheRead } from './log-cache-read';

/** What the cache knows of the calendar's events, whichever query brought them. */
export interface EventsEntry {
  readonly events: readonly Reference[];
  /** What has been answered in full. */
  readonly intervals: readonly FetchedInterval[];
}

interface EventsArguments {
  from?: string;
  to?: string;
  calendars?: readonly string[] | null;
  first?: number | null;
}

type Options = FieldFunctionOptions<EventsArguments, { showDeclined?: boolean | null }>;
export type EventField = keyof FetchEventsAnswer['events'][number];
type ReadField = <V = StoreValue>(name: EventField, from?: StoreObject | Reference) => V | undefined;
type EventTest = (event: Reference) => boolean;

/** A whole answer, by the number of its question. */
interface PastAnswer {
  number: number;
  args: EventsArguments;
}

/** An answer that so many others have overtaken does not come any more. */
const MAX_PAST_ANSWERS = 20;

const emptyEntry: EventsEntry = { events: [], intervals: [] };

export function isEventsEntry(value: unknown): value is EventsEntry {
  return (
    hasKeys(value, 'events', 'intervals') &&
    isArray(value.events) &&
    isArray(value.intervals) &&
    value.events.every(isReference) &&
    value.intervals.every(isValidInterval)
  );
}

/**
 * The field has one entry, whatever its arguments: neighbouring intervals share their events, and each answer puts
 * right what it covers.
 */
export function createEventsTypePolicy(): FieldPolicy<
  EventsEntry,
  Reference[],
  readonly Reference[],
  Options
> {
  let isAlwaysMissed = false;
  const pastAnswers: PastAnswer[] = [];
  registerDevtools({
    eventsAlwaysNoCache: (isOn: boolean) => {
      isAlwaysMissed = isOn;
    },
  });
  return {
    keyArgs: false,
    merge: (stored, incoming, options) =>
      mergeEvents(
        isEventsEntry(stored) ? stored : emptyEntry,
        options.field?.selectionSet ? incoming : storeEvents(incoming, options),
        options,
        pastAnswers,
      ),
    read(stored, options) {
      const { args } = options;
      if (!isAlwaysMissed && isEventsEntry(stored)) return readEvents(stored, options);
      const reason = isAlwaysMissed ? 'devtool-always-no-cache' : 'no-cache-data';
      logCacheRead('events.read', { reason, args }, undefined);
      return undefined;
    },
  };
}

/**
 * The answer first, then what was known and lies outside of what the answer covers. A question that was asked later knows
 * better, also when its answer came first.
 */
function mergeEvents(
  entry: EventsEntry,
  incoming: readonly Reference[] | null | undefined,
  { args, readField }: Options,
  pastAnswers: PastAnswer[],
): EventsEntry {
  const asked = getAskedInterval(args);
  if (!args || !asked || !isValidInterval(asked)) return entry;

  const number = getStoredNumber();
  const later = pastAnswers
    .filter((past) => past.number > number)
    .map((past) => [createCalendarTest(past.args, readField), createOverlapTest(past.args, readField)]);
  const isKnownBetter: EventTest = (event) => later.some((tests) => tests.every((test) => test(event)));
  const answer = (incoming ?? []).filter((event) => !isKnownBetter(event));
  // The server gives the earliest ones up to a limit: what is missing may be there all the same.
  const isCut = [MAX_FIRST_EVENTS, args.first].some((limit) => limit && Number(incoming?.length) >= limit);
  const known = isCut ? undefined : (getStoredReach() ?? asked);
  if (known === asked) pastAnswers.push({ number, args });
  pastAnswers.splice(0, pastAnswers.length - MAX_PAST_ANSWERS);
  const isInCalendars = createCalendarTest(args, readField);
  const overlaps = createOverlapTest(args, readField);
  const answered = new Set(answer.map((event) => getEntryKey(event, readField)));
  const kept = entry.events.filter(
    (event) =>
      !answered.has(getEntryKey(event, readField)) &&
      (isCut || !isInCalendars(event) || !overlaps(event) || isKnownBetter(event)),
  );
  const calendars = args.calendars && { calendars: [...args.calendars].sort() };
  return {
    events: [...answer, ...kept],
    intervals: isValidInterval(known)
      ? mergeEventIntervals(entry.intervals, { ...known, ...calendars })
      : entry.intervals,
  };
}

function readEvents({ events, intervals }: EventsEntry, options: Options): readonly Reference[] | undefined {
  const { args, variables, readField } = options;
  const showDeclined = Boolean(variables?.showDeclined);
  const overlaps = createOverlapTest(args, readField);
  const isInCalendars = createCalendarTest(args, readField);
  const shown = events.filter(
    (event) =>
      overlaps(event) &&
      isInCalendars(event) &&
      readField('isDeleted', event) !== true &&
      (showDeclined || readField('status', event) !== AttendeeStatus.DECLINED),
  );

  const hasFetchedFullInterval = isFetched(intervals, args);
  const details = { args, cachedEventsCount: events.length, hasFetchedFullInterval };
  if (shown.length || hasFetchedFullInterval) {
    logCacheRead('events.read', { ...details, filteredEventsCount: shown.length, showDeclined }, shown);
    return shown;
  }
  const reason = 'no-events-and-interval-not-fetched';
  logCacheRead('events.read', { ...details, reason, fetchedIntervals: intervals }, undefined);
  return undefined;
}

/** Whether the cache has been told of all that there is. Otherwise it may hold a part, such as a long event. */
export function areEventsKnown(
  cache: ApolloCache<NormalizedCacheObject>,
  { from, to, calendars }: Pick<FetchEventsVariables, 'from' | 'to' | 'calendars'>,
): boolean {
  // `extract` would copy the whole store.
  const store: unknown = Reflect.get(cache, 'data');
  const entry = store instanceof EntityStore && store.get('ROOT_QUERY', 'events');
  const args = { from, to, calendars: calendars ? [calendars].flat() : undefined };
  return isEventsEntry(entry) && isFetched(entry.intervals, args);
}

function isFetched(intervals: readonly FetchedInterval[], args: EventsArguments | null): boolean {
  const asked = getAskedInterval(args);
  return (
    asked !== undefined &&
    isValidInterval(asked) &&
    intervals.some((interval) => isIntervalInside(interval, asked) && coversCalendars(interval, args))
  );
}

/** An answer for some calendars says nothing about the others. */
function coversCalendars({ calendars }: FetchedInterval, args: EventsArguments | null): boolean {
  return !calendars || Boolean(args?.calendars?.every((uid) => calendars.includes(uid)));
}

function getAskedInterval(args: EventsArguments | null): TimeInterval | undefined {
  return args?.from && args.to ? { from: toTimestamp(args.from), to: toTimestamp(args.to) } : undefined;
}

/** While the user's zone is part of the cache ids, one event can be cached under two of them. */
function getEntryKey(event: Reference, readField: ReadField): string {
  if (!USE_USER_TIMEZONE_FOR_EVENTS_CACHE_KEYS) return event.__ref;
  const calendar = readField<Reference>('calendar', event);
  return [readField('uid', calendar), readField('uid', event), readField('recurrenceID', event)].join('');
}

function createCalendarTest(args: EventsArguments | null, readField: ReadField): EventTest {
  if (!args?.calendars) return () => true;
  const calendars = new Set(args.calendars);
  return (event) => {
    try {
      const uid = readField<string>('uid', readField<Reference>('calendar', event));
      return !uid || calendars.has(uid);
    } catch (error) {
      coreLoggerDispatchIgnoredError('cache-clnd-compare-err', error);
      return true;
    }
  };
}

function createOverlapTest(args: EventsArguments | null, readField: ReadField): EventTest {
  if (!args?.from || !args.to) return () => true;
  const asked = toAskedInterval(args.from, args.to);
  const isAskedValid = isValidInterval(asked);
  let isReported = false;
  return (event) => {
    const from = readField<string>('from', event);
    const to = readField<string>('to', event);
    if (!from || !to) return false;
    const times = { from: toTimestamp(from), to: toTimestamp(to) };
    const isFullDay = () => readField('fullDay', event) === true;
    const isInside = isAskedValid ? isEventInInterval(times, asked, isFullDay) : undefined;
    // When the question itself is wrong, one report says it for all events.
    if (isInside === undefined && (isAskedValid || !isReported)) {
      isReported = true;
      reportInvalidInterval(event, args);
    }
    return isInside ?? false;
  };
}

function reportInvalidInterval(event: Reference, { from, to }: EventsArguments): void {
  getGlobalVexorSync()?.sendImmediately('cache_error_interval', {
    rlog: 'cache_error_interval',
    rlog_message: { event_ref: event, input_from: from, input_to: to },
  });
}
