import type { DefaultContext } from '@apollo/client/core';
import type { GraphqlClient, SentChange } from '@/client/graphql';
import type { EventURI } from '@/client/graphql/documents';
import { type CalendarEvent, isSeriesAnswer } from '@/client/models';
import { RecurrenceRange } from '@/config';
import { isSameEnd } from '@/foundation/dates';
import type { Clock } from '../clock';
import { getEventUri, getRange, isDeletion } from './change-subject';
import { findNewName } from './find-new-name';
import { giveWay } from './give-way';
import { joinHours } from './join-hours';
import { findFormerSeries, getKnown, type JoinOptions, joinNewest } from './join-newest';
import { joinWhole } from './join-whole';
import { fetchNewest, toServerClient } from './read-events';

/**
 * Gives what has to be sent for a change by now: several requests where it is about times of which others have made more than
 * one series.
 */
export async function listRequests(
  client: GraphqlClient,
  clock: Clock,
  change: SentChange,
  context: DefaultContext,
  options: JoinOptions,
): Promise<SentChange[]> {
  const { variables } = change;
  // Before a split it is still in the old series.
  const uri = getEventUri(variables);
  const known = findFormerSeries(options);
  const isDeleted = isDeletion(variables);
  if (known && isDeleted && !uri.recurrenceID) {
    // Whoever deletes all names none of them; others may have made several series of these.
    const event = Object.assign({}, variables.event, { recurrenceID: known.from });
    const named = { ...change, variables: { ...variables, event } };
    return listRequests(client, clock, named, context, options);
  }
  const join = () => joinNewest(client, clock, change, context, options);
  const ask = (time: EventURI) => fetchNewest(client, time, context);
  const askSeries = async () => known && ask({ ...uri, recurrenceID: null });
  const hasKnownEnd = (series: CalendarEvent | null | undefined) =>
    !known || Boolean(series && isSameEnd(series.recurrence, known.recurrence));
  if (isSeriesAnswer(variables)) {
    if (!known || hasKnownEnd(await askSeries())) return [await join()];
    const { answerParts } = await import('@/offline/moved-events');
    const answers = await answerParts(variables, uri, {
      client: toServerClient(client, context),
      known: getKnown(client, clock, variables, options),
      former: known,
      join: async () => (await join()).variables,
    });
    return answers.map((answer) => ({ ...change, variables: answer }));
  }
  // An answer to one time is to the invitation that the person has seen.
  if (!uri.recurrenceID || variables.input || getRange(variables) === RecurrenceRange.ONE)
    return [await join()];

  const { former, madeAt } = options;
  const askTimes = async () => {
    if (!former) return [];
    const { findReplannedTimes, isForLaterTimes, WORDS } = await import('@/offline/moved-events');
    if (!(isDeleted || isForLaterTimes(variables))) return [];
    const scope = isDeleted ? {} : { since: madeAt, words: WORDS };
    return findReplannedTimes(toServerClient(client, context), { ...uri, former, ...scope });
  };
  const [newest, series, newerTimes] = await Promise.all([ask(uri), askSeries(), askTimes()]);
  const isNamed = !(await findNewName(uri.recurrenceID, {
    named: newest,
    known,
    askSeries: async () => series,
  }));
  // A change that does not say what it was to replace gives way to nothing, and others cannot have meant times of which only
  // this device knows.
  const { isOfOwnSeries } = options;
  const givingWay = {
    ...options,
    madeAt: variables.base && !isOfOwnSeries ? madeAt : undefined,
    former: isOfOwnSeries ? undefined : former,
  };
  const joinSeries = async (
    sent: SentChange,
    time: CalendarEvent,
    whole: CalendarEvent | null | undefined,
  ) => {
    // What others have made of this time alone says nothing of the series.
    const joined = time.isVirtual ? joinHours(sent.variables, time, givingWay) : sent.variables;
    const kept = await giveWay({ ...sent, variables: joined }, whole, {
      ...givingWay,
      series: known,
      newerTimes,
    });
    const times = newerTimes.filter(({ uid }) => uid === whole?.uid);
    if (!whole || !former || isDeleted || times.length === 0) return kept;
    const { keepTimes } = await import('@/offline/moved-events');
    const named = getEventUri(kept.variables);
    return keepTimes(kept, named, { ...options, series: whole, times, former });
  };
  if (newest && isNamed && hasKnownEnd(series)) {
    const kept = await joinSeries(change, newest, series);
    return [{ ...kept, variables: joinWhole(kept.variables, newest) }];
  }
  const { reachParts } = await import('./reach-parts');
  return reachParts(change, {
    ...options,
    ask,
    client: toServerClient(client, context),
    known: getKnown(client, clock, variables, options),
    join: joinSeries,
  });
}
