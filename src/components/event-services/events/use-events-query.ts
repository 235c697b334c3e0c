import type { ApolloError, TypedDocumentNode, WatchQueryFetchPolicy } from '@apollo/client/core';
import { useQuery } from '@apollo/client/react';
import { useMemo, useRef } from 'react';
import { areEventsKnown, readKnownPart } from '@/client/graphql';
import type { FetchEventsVariables } from '@/client/graphql/documents';
import { useModelExtraParams } from '@/client/models';
import { USE_EVENTS_DT } from '@/config/constants';
import { useLatestCallback } from '@/foundation/state/react';
import { useAbortContext, useDebouncedValue } from '@/ui/screen';

export type EventsDocument<E> = TypedDocumentNode<{ events: E[] }, FetchEventsVariables>;

interface EventsQueryOptions {
  /** Must stay the same object while the content is the same. */
  variables: FetchEventsVariables;
  /** The same for the part of the interval that is on the screen. */
  shown: FetchEventsVariables;
  fetchPolicy: WatchQueryFetchPolicy;
  skip: boolean;
}

/**
 * Asks the server for the first and the last of quickly changing intervals only, but answers for the interval of
 * the moment: with what the cache knows of it, never with the events of the one before.
 */
export function useEventsQuery<E>(
  document: EventsDocument<E>,
  { variables, shown, fetchPolicy, skip }: EventsQueryOptions,
) {
  const [sent] = useDebouncedValue(variables, { wait: USE_EVENTS_DT, leading: true });
  useModelExtraParams(document, sent);
  // A policy that comes with the next interval would have the one before fetched again.
  const sentPolicy = useRef(fetchPolicy);
  if (sent === variables) sentPolicy.current = fetchPolicy;
  const isSkipped = skip || sent.calendars?.length === 0;
  const abortContext = useAbortContext();
  // A request shared with another screen would be aborted when that one leaves.
  const context = useMemo(() => ({ ...abortContext, queryDeduplication: false }), [abortContext]);
  const query = useQuery(document, {
    variables: sent,
    fetchPolicy: sentPolicy.current,
    errorPolicy: 'none',
    // By default a refetch throws away the field's entry, and with it every other interval that was seen.
    refetchWritePolicy: 'merge',
    skip: isSkipped,
    skipPollAttempt: useLatestCallback(() => isSkipped),
    context,
  });

  // The interval of the moment has not been asked for yet: until it is, the cache answers.
  const isHeld = sent !== variables && !skip && variables.calendars?.length !== 0;
  const { client, observable } = query;
  // Read exactly as the query will read it, from its own copy of the document and with the optimistic changes: then
  // the cache remembers the result, and the query need not put it together again.
  const cached = useMemo(
    () => (isHeld ? client.readQuery({ query: observable.query, variables }, true)?.events : undefined),
    [isHeld, client, observable, variables],
  );
  const answer = useLastAnswer(variables, sent === variables ? query.data?.events : cached);
  const error: ApolloError | undefined = isHeld ? undefined : query.error;
  const loading = isHeld || query.loading;
  const isAnswered = !loading && !error && sentPolicy.current !== 'cache-only';
  const hasAnswer = useHasAnswer(variables, isAnswered && Boolean(answer));
  // Of a time that was never fetched the cache may hold a part: a long event, or the end of the week before.
  const isKnown = useMemo(
    () => hasAnswer || Boolean(answer && areEventsKnown(client.cache, shown)),
    [hasAnswer, answer, client, shown],
  );
  const events = skip ? undefined : (answer ?? readKnownPart(client.cache, observable.query, variables));
  return { query, events, isKnown: !skip && isKnown, error, isSkipped, loading };
}

/** Also an answer that was cut off is one, though the cache does not take it for the whole. */
function useHasAnswer(variables: FetchEventsVariables, isAnswered: boolean): boolean {
  const answered = useRef<FetchEventsVariables>(undefined);
  if (isAnswered) answered.current = variables;
  return answered.current === variables;
}

/** The cache has no answer while a lighter query's new event waits for its other fields: the old one stays that long. */
function useLastAnswer<T>(variables: FetchEventsVariables, answer: T | undefined): T | undefined {
  const last = useRef({ variables, answer });
  if (answer || last.current.variables !== variables) last.current = { variables, answer };
  return last.current.answer;
}
