import type { DefaultContext } from '@apollo/client/core';
import { pickBy } from 'es-toolkit';
import type { GraphqlClient } from '@/client/graphql';
import {
  type EventURI,
  FetchEvent,
  FetchEvents,
  type FetchEventsVariables,
} from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import {
  type CalendarEvent,
  EVENT_NOT_FOUND,
  type EventClient,
  findSuccessor,
  getNewestEventVariables,
  mergeWhole,
  refuseOutdatedAnswer,
  type SentAnswer,
  toFormDescription,
  type WholeParts,
} from '@/client/models';
import { RecurrenceRange } from '@/config';
import { getAccountTimezone } from '@/config/user-time';
import { omitTypename } from '@/foundation/plain-data';
import { markBackendSync, markOfflineOnly } from '@/offline/backend/operations';
import { type Clock, waitAtMost } from '../clock';
import { throwAsGraphqlClientError } from '../link/graphql-results';
import { getEventUri, getRange, renameEvent } from './change-subject';
import { giveWay } from './give-way';

/** A silent database holds up no change: where the time is now can be found without it, if less surely. */
const KNOWN_WAIT_MS = 3000;
/**
 * Others have split the time off, and it goes on under a uid that this device has not heard of. The server would call its
 * deletion done.
 */
const SPLIT_OFF = { errors: [{ message: EVENT_NOT_FOUND, extensions: { type: 'invalid' } }] };

/** Of a change of an event. Others have no `seen`. */
interface SentParts extends SentAnswer {
  seen?: WholeParts;
  event?: Partial<WholeParts>;
  remindersInput?: Partial<WholeParts>;
}

function joinWhole(variables: Record<string, unknown>, newest: CalendarEvent | null | undefined) {
  const { seen, event = {}, remindersInput = {} } = variables as SentParts;
  refuseOutdatedAnswer(variables, newest);
  if (!seen || !newest) return variables;
  const { attaches, reminders } = newest;
  const merged = mergeWhole(
    seen,
    { ...seen, ...event, ...remindersInput },
    { description: toFormDescription(newest), attaches, reminders: reminders ?? undefined },
  );
  const renew = (parts: object) => ({ ...parts, ...pickBy(merged, (_part, name) => name in parts) });
  return { ...variables, event: renew(event), remindersInput: renew(remindersInput) };
}

/** For a change that has waited. */
export interface GivingWay {
  madeAt?: number | undefined;
  /** Others have written since what it was to replace. */
  onGivenWay?: (() => void) | undefined;
}

interface JoinOptions extends GivingWay {
  /** By which the device's own copy has the event. */
  knownUri: EventURI;
}

async function fetchNewest(client: GraphqlClient, uri: EventURI, context: DefaultContext) {
  try {
    const result = await client.query({
      query: FetchEvent,
      variables: markBackendSync(getNewestEventVariables(uri)),
      fetchPolicy: 'no-cache',
      errorPolicy: 'all',
      context,
    });
    if (result.errors?.length && !result.data?.event) throwAsGraphqlClientError(result);
    return omitTypename(result.data?.event);
  } catch (error) {
    // That the event is gone, say, is no verdict on the change: an earlier attempt may have split the series.
    if (!getRefusalType(error)) throw error;
  }
}

/** The device's own copy knows nothing of what others have moved. */
export const toServerClient = (client: GraphqlClient, context: DefaultContext): EventClient => ({
  query: (options) =>
    client.query({
      ...options,
      variables: markBackendSync(Object.assign({}, options.variables)),
      fetchPolicy: 'no-cache',
      context,
    }),
});

/** As the device had it when the change was made. Null when it had none, nothing when its database is silent. */
export function readKnown(client: GraphqlClient, clock: Clock, uri: EventURI) {
  const variables = { ...getNewestEventVariables(uri), ...markOfflineOnly() };
  const answer = client.query({ query: FetchEvent, variables, fetchPolicy: 'no-cache' });
  const known = answer.then(
    ({ data }) => data.event ?? null,
    (error: unknown) => {
      if (!getRefusalType(error)) throw error;
      return null;
    },
  );
  return waitAtMost(clock, KNOWN_WAIT_MS, known);
}

function readKnownDay(client: GraphqlClient, clock: Clock, day: FetchEventsVariables) {
  const variables = { ...day, ...markOfflineOnly() };
  const answer = client.query({ query: FetchEvents, variables, fetchPolicy: 'no-cache' });
  return waitAtMost(
    clock,
    KNOWN_WAIT_MS,
    answer.then(({ data }) => data.events),
  );
}

/**
 * Others go on while a change waits, or before the device hears of them. It brings descriptions and lists whole, and would
 * take away what has been put there since; and it calls a time of a series by a name that is gone once the series has moved.
 * Fails when nobody answers: then it is not yet time for the change either.
 */
export async function joinNewest(
  client: GraphqlClient,
  clock: Clock,
  variables: Record<string, unknown>,
  context: DefaultContext,
  { knownUri, madeAt = Number.POSITIVE_INFINITY, onGivenWay }: JoinOptions,
): Promise<Record<string, unknown>> {
  // Before a split it is still in the old series.
  const uri = getEventUri(variables);
  const { recurrenceID: former } = uri;
  if (!variables.seen && !variables.base && !variables.hours && !former) return variables;
  const ask = (recurrenceID: EventURI['recurrenceID']) =>
    fetchNewest(client, { ...uri, recurrenceID }, context);
  const newest = await ask(former);
  if (newest || !former) {
    const kept = giveWay(variables, newest, madeAt);
    if (kept !== variables) onGivenWay?.();
    return joinWhole(kept, newest);
  }

  const [{ askForMovedTime }, { followMovedTime }, { isDayOfSeries }, known] = await Promise.all([
    import('@/offline/backend/recurrence/find-moved-time'),
    import('@/offline/backend/editing/follow-moved-time'),
    import('@/offline/backend/recurrence/schedule'),
    readKnown(client, clock, { ...knownUri, recurrenceID: null }),
  ]);
  const timezone = getAccountTimezone();
  const readDay = (day: FetchEventsVariables) => readKnownDay(client, clock, day);
  const successor = await findSuccessor(toServerClient(client, context), uri, readDay);
  // An earlier attempt at this change may have made that series, and a deletion of all times means more than that one.
  const isOfAll = 'event' in variables && !variables.uri && getRange(variables) === RecurrenceRange.ALL;
  const isByOthers = successor && successor.uid !== variables.newUID && !isOfAll;
  const found = isByOthers
    ? await fetchNewest(client, successor, context)
    : await askForMovedTime(former, timezone, ask, known);
  if (!found?.recurrenceID) {
    const isForOne = getRange(variables) === RecurrenceRange.ONE;
    if (found && isForOne && !isDayOfSeries(found, former, timezone)) throwAsGraphqlClientError(SPLIT_OFF);
    return joinWhole(variables, found);
  }
  const { recurrenceID: current, fullDay } = found;
  const followed = followMovedTime(variables, { former, current, fullDay }, timezone);
  return joinWhole(renameEvent(followed, uri.uid, found.uid), found);
}
