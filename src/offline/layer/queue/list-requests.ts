import type { DefaultContext } from '@apollo/client/core';
import type { GraphqlClient } from '@/client/graphql';
import type { EventURI } from '@/client/graphql/documents';
import { type CalendarEvent, isSeriesAnswer } from '@/client/models';
import { RecurrenceRange } from '@/config';
import { isSameEnd } from '@/foundation/dates';
import { getMember } from '@/foundation/guards';
import type { Clock } from '../clock';
import { getEventUri, getRange, isDeletion, renameTime } from './change-subject';
import { giveWay, type SentChange } from './give-way';
import { joinHours } from './join-hours';
import { findFormerSeries, getKnown, type JoinOptions, joinNewest } from './join-newest';
import { joinWhole } from './join-whole';
import { fetchNewest, toServerClient } from './read-events';
import { renameNight } from './rename-night';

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
    const { answerParts } = await import('./answer-parts');
    return answerParts(change, {
      client: toServerClient(client, context),
      known: getKnown(client, clock, variables, options),
      former: known,
      join,
    });
  }
  // An answer to one time is to the invitation that the person has seen.
  if (!uri.recurrenceID || variables.input || getRange(variables) === RecurrenceRange.ONE)
    return [await join()];

  const { former, madeAt } = options;
  const askTimes = async () => {
    // Whoever gives all times new hours, or another name, means those, too.
    const isReplacing = ['from', 'title'].some((field) => getMember(variables.event, field));
    if (!former || !(isDeleted || (variables.newUID && isReplacing))) return [];
    const { findReplannedTimes } = await import('@/offline/moved-events');
    const since = isDeleted ? undefined : madeAt;
    return findReplannedTimes(toServerClient(client, context), { ...uri, former, since });
  };
  const [newest, series, newerTimes] = await Promise.all([ask(uri), askSeries(), askTimes()]);
  const renamed = await renameNight(variables, { named: newest, known, askSeries: async () => series });
  if (renamed) return listRequests(client, clock, { ...change, variables: renamed }, context, options);
  if (!newest && series && hasKnownEnd(series) && getMember(variables.event, 'from') && variables.base) {
    const { findInParts } = await import('@/offline/moved-events');
    const moved = findInParts([{ series, before: known }], uri.recurrenceID);
    // With its name of now, its hours can be joined with those that others have given to all.
    if (moved && (await ask(moved))?.isVirtual) {
      const followed = renameTime(variables, uri.recurrenceID, moved.recurrenceID);
      return listRequests(client, clock, { ...change, variables: followed }, context, options);
    }
  }
  const giveWayTo = (whole: CalendarEvent | null | undefined, sent = change) =>
    giveWay(sent, whole, { ...options, series: known, newerTimes });
  if (newest && hasKnownEnd(series)) {
    // What others have made of this time alone says nothing of the series.
    const joined = newest.isVirtual ? joinHours(variables, newest, options) : variables;
    const kept = await giveWayTo(series, { ...change, variables: joined });
    return [{ ...kept, variables: joinWhole(kept.variables, newest) }];
  }
  const { reachParts } = await import('./reach-parts');
  return reachParts(change, {
    ask,
    client: toServerClient(client, context),
    known: getKnown(client, clock, variables, options),
    onGivenWay: options.onGivenWay,
    giveWayTo,
  });
}
