import type { DefaultContext } from '@apollo/client/core';
import { omit, once } from 'es-toolkit';
import type { GraphqlClient, SentChange } from '@/client/graphql';
import type { EventURI } from '@/client/graphql/documents';
import { EVENT_NOT_FOUND } from '@/client/models';
import { RecurrenceRange } from '@/config';
import { getAccountTimezone } from '@/config/user-time';
import { getMemberText } from '@/foundation/guards';
import type { KnownBefore } from '@/offline/moved-events';
import type { Clock } from '../clock';
import { throwAsGraphqlClientError } from '../link/graphql-results';
import { getEventUri, getRange, isDeletion, renameEvent, renameTime } from './change-subject';
import { findNewName } from './find-new-name';
import { type GivingWay, giveWay } from './give-way';
import { joinHours } from './join-hours';
import { joinWhole } from './join-whole';
import { fetchNewest, readKnown, readKnownDay, toServerClient } from './read-events';
import { refuseOlderAnswer } from './refuse-older-answer';

/**
 * Others have split the time off, and it goes on under a uid that this device has not heard of. The server would call its
 * deletion done.
 */
const SPLIT_OFF = { errors: [{ message: EVENT_NOT_FOUND, extensions: { type: 'invalid' } }] };

export interface JoinOptions extends GivingWay {
  /** By which the device's own copy has the event. */
  knownUri: EventURI;
  /** Others know nothing of the times that the change is about. */
  isOfOwnSeries?: boolean | undefined;
}

/** As the copy had it before the change was made. */
export const findFormerSeries = ({ former, knownUri: { uid, calendar } }: JoinOptions) =>
  former?.find(
    (record) => record.uid === uid && record.calendar.uid === calendar && record.recurrenceKind === 'master',
  );

export function getKnown(
  client: GraphqlClient,
  clock: Clock,
  variables: Record<string, unknown>,
  options: JoinOptions,
): KnownBefore {
  const uri = { ...options.knownUri, recurrenceID: null };
  const title = getMemberText(variables.event, 'title');
  return {
    readSeries: once(async () => findFormerSeries(options) ?? readKnown(client, clock, uri)),
    readEvents: (days) => readKnownDay(client, clock, days),
    title: title || undefined,
    // The name that others have given to a part is newer than that of the change; one time has a name of its own.
    isTitleNeeded: (Boolean(title) && getRange(variables) !== RecurrenceRange.ONE) || isDeletion(variables),
  };
}

/**
 * Others go on while a change waits, or before the device hears of them. It brings descriptions and lists whole, and would
 * take away what has been put there since; and it calls a time of a series by a name that is gone once the series has moved.
 * Fails when nobody answers: then it is not yet time for the change either.
 */
export async function joinNewest(
  client: GraphqlClient,
  clock: Clock,
  change: SentChange,
  context: DefaultContext,
  options: JoinOptions,
): Promise<SentChange> {
  const { mutation, variables } = change;
  const uri = getEventUri(variables);
  const { recurrenceID: former } = uri;
  const { seen, base, hours, input } = variables;
  // Another change may come after it, and has to know what others had written before. The copy may lack what is answered.
  const isFollowed = options.ownWrites && (options.former?.length || getMemberText(input, 'status'));
  if (!seen && !base && !hours && !former && !isDeletion(variables) && !isFollowed) return change;
  const newest = await fetchNewest(client, uri, context);
  const knownSeries = findFormerSeries(options);
  const askSeries = () => fetchNewest(client, { ...uri, recurrenceID: null }, context);
  const current = await findNewName(former, { named: newest, known: knownSeries, askSeries });
  if (former && current) {
    const renamed = renameTime(variables, former, current);
    return joinNewest(client, clock, { mutation, variables: renamed }, context, options);
  }
  if (newest || !former) {
    // Nobody else knows a series that the device has just made: what is there in its place is older.
    const others = knownSeries?.__createdInOffline ? omit(options, ['madeAt']) : options;
    const joined = newest ? joinHours(variables, newest, others) : variables;
    refuseOlderAnswer(joined, newest, options);
    const kept = await giveWay({ mutation, variables: joined }, newest, { ...options, series: knownSeries });
    return { ...kept, variables: joinWhole(kept.variables, newest) };
  }

  const [{ findInParts, followAnswer, listParts }, { isDayOfSeries }] = await Promise.all([
    import('@/offline/moved-events'),
    import('@/offline/backend/recurrence'),
  ]);
  const timezone = getAccountTimezone();
  const known = getKnown(client, clock, variables, options);
  const parts = await listParts(toServerClient(client, context), uri, known);
  const moved = findInParts(parts, former);
  const found = moved && (await fetchNewest(client, moved, context));
  if (!found?.recurrenceID) {
    const [first] = parts;
    const isForOne = getRange(variables) === RecurrenceRange.ONE;
    const isLater = first && Date.parse(former) > Date.parse(first.series.from);
    if (isForOne && isLater && !parts.some(({ series }) => isDayOfSeries(series, former, timezone)))
      throwAsGraphqlClientError(SPLIT_OFF);
    const followed = first ? followAnswer(variables, first.series) : variables;
    return { mutation, variables: joinWhole(followed, first?.series) };
  }
  const renamed = renameEvent(renameTime(variables, former, found.recurrenceID), uri.uid, found.uid);
  return joinNewest(client, clock, { mutation, variables: renamed }, context, options);
}
