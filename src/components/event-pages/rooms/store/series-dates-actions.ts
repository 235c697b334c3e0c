import { add, type Duration } from 'date-fns';
import { uniqBy } from 'es-toolkit';
import { getApolloClient } from '@/client/graphql';
import type { EventURI } from '@/client/graphql/documents';
import { type EventClient, fetchSeries } from '@/client/models';
import { getAccountTimezone } from '@/config/user-time';
import { type Interval, toIsoString } from '@/foundation/dates';
import { coreLoggerDispatchAPIError } from '@/foundation/page';
import { createGlobalAction } from '@/foundation/state';
import { CONFROOMS_NAMESPACE, confroomsState } from '@/ui/state';
import { isCheckRefused } from '../can-save-unchecked';
import { getFormInstants } from '../form-instants';
import {
  seriesByEventQuery,
  type seriesByEventQueryVariables,
  seriesByRRuleQuery,
  type seriesByRRuleQueryVariables,
} from './series-dates.generated';

function defineFetch<A>(name: string, category: string, fetchDates: (argument: A) => Promise<Interval[]>) {
  const action = createGlobalAction(`${CONFROOMS_NAMESPACE}/${name}`, (argument: A) =>
    fetchDates(argument).catch((error: unknown) => {
      coreLoggerDispatchAPIError(category, error);
      throw error;
    }),
  );
  confroomsState.on(action.any, ({ state, payload, error, meta }) => {
    // A newer question has taken its place.
    if (meta.aborted) return;
    confroomsState.set(() => ({
      recurrenceDates: payload,
      isRecurrenceDatesLoading: state === 'pending',
      isRecurrenceDatesLoadingError: state === 'rejected' && isCheckRefused(error),
    }));
  });
  return action;
}

interface DatesByEvent {
  params: seriesByEventQueryVariables;
  fullDay: boolean;
}

export async function fetchSavedDates({ params, fullDay }: DatesByEvent): Promise<Interval[]> {
  const client = await getApolloClient();
  // A cached answer would miss the occurrences that were moved since.
  const { data, error } = await client.query({
    query: seriesByEventQuery,
    variables: params,
    fetchPolicy: 'no-cache',
  });
  if (error) throw new Error(error.message);
  const dates = (data.seriesByEvent ?? []).map(({ from, to }) => ({
    from: new Date(from),
    to: new Date(to),
  }));
  if (!fullDay) return dates;
  // A whole day comes as its midnight in Greenwich, but the room is needed on the user's day. The one before may come too.
  const start = new Date(params.start);
  return dates.map((date) => getFormInstants({ ...date, fullDay })).filter(({ to }) => to > start);
}

export const fetchRecurrenceDatesByEvent = defineFetch(
  'fetchRecurrenceDatesByEvent',
  'seriesByEvent',
  async ({ time, ...question }: DatesByEvent & { time: Interval }) => {
    const dates = await fetchSavedDates(question);
    // A time that is over is not among them. Its room may be its own, which the others need not have.
    return uniqBy([time, ...dates], ({ from }) => from.getTime());
  },
);

interface DatesByRule {
  params: seriesByRRuleQueryVariables;
  eventDuration: Duration;
  /** A later time of a series that counts from its first one. */
  countedTime?: EventURI;
}

async function fetchRemainingCount(client: EventClient, time: EventURI): Promise<number | null> {
  const [series, { getRemainingCount }] = await Promise.all([
    fetchSeries(client, time),
    import('@/offline/backend/recurrence'),
  ]);
  const start = Date.parse(toIsoString(time.recurrenceID ?? ''));
  return series && getRemainingCount(series, start, getAccountTimezone());
}

export const fetchRecurrenceDatesByRule = defineFetch(
  'fetchRecurrenceDatesByRule',
  'seriesByRRuleEvent',
  async ({ params, eventDuration, countedTime }: DatesByRule) => {
    const client = await getApolloClient();
    // What is left of it; beyond its end nobody needs the room.
    const count = countedTime && (await fetchRemainingCount(client, countedTime));
    const variables = count ? { ...params, recurrence: { ...params.recurrence, count } } : params;
    const { data, error } = await client.query({ query: seriesByRRuleQuery, variables });
    if (error) throw new Error(error.message);
    return (data.seriesByRRule ?? []).map((start) => ({
      from: new Date(start),
      to: add(new Date(start), eventDuration),
    }));
  },
);
