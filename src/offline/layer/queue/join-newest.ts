import type { DefaultContext } from '@apollo/client/core';
import { pickBy } from 'es-toolkit';
import type { GraphqlClient } from '@/client/graphql';
import type { EventURI } from '@/client/graphql/documents';
import {
  type CalendarEvent,
  EVENT_NOT_FOUND,
  findSuccessor,
  mergeWhole,
  refuseOutdatedAnswer,
  type SentAnswer,
  toFormDescription,
  type WholeParts,
} from '@/client/models';
import { RecurrenceRange } from '@/config';
import { getAccountTimezone } from '@/config/user-time';
import type { Clock } from '../clock';
import { throwAsGraphqlClientError } from '../link/graphql-results';
import { getEventUri, getRange, isDeletionOfAll, renameEvent } from './change-subject';
import { giveWay } from './give-way';
import { fetchNewest, readKnown, readKnownDay, toServerClient } from './read-events';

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
  // A deletion of all times means more than those that others have made a series of.
  const successor = isDeletionOfAll(variables)
    ? undefined
    : await findSuccessor(toServerClient(client, context), uri, (day) => readKnownDay(client, clock, day));
  // An earlier attempt at this change may have made it, too.
  const isByOthers = successor && successor.uid !== variables.newUID;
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
