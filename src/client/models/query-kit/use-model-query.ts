/*
 * Gives a component the answer to one model query and keeps it up to date. An effect queues the
 * fetch, which other screens may share, and after a success listens to the watcher. What is shown
 * is derived at each render from the last outcome, provided it belongs to the current query;
 * otherwise the cache stands in. A retry and a refetch both set a new attempt, which runs the
 * effect again.
 */
import { useApolloClient } from '@apollo/client/react';
import isEqual from 'fast-deep-equal';
import { useCallback, useEffect, useMemo, useState } from 'react';
import { onRetryTime } from '@/client/network';
import { MODEL_Q_CHK_D_EQ } from '@/config/constants';
import { toError } from '@/foundation/errors';
import { hasKey } from '@/foundation/guards';
import { useInitRef } from '@/foundation/state/react';
import type { AnswerOf, AnyQueryDefinition, ModelQuery } from './define-model';
import { enqueueModelFetch } from './enqueue-model-fetch';
import { subscribeModelQuery } from './live-model-queries';
import { createModelFetcher, readModelQueryCache } from './model-fetcher';

export interface ModelQueryResult<T> {
  /** What the cache knows stands in until the fetch has ended, and after its failure. */
  data: T | undefined;
  loading: boolean;
  error: Error | undefined;
  refetch: () => void;
}

interface Outcome {
  modelQuery: ModelQuery;
  data?: unknown;
  error?: Error;
}

const isSame = MODEL_Q_CHK_D_EQ ? isEqual : Object.is;

export function useModelQuery<Q extends AnyQueryDefinition, Key extends keyof AnswerOf<Q> & string>(
  modelQuery: ModelQuery<Q>,
  options: { key: Key; maxRetries?: number },
): ModelQueryResult<AnswerOf<Q>[Key]>;
export function useModelQuery<Q extends AnyQueryDefinition>(
  modelQuery: ModelQuery<Q>,
  options?: { maxRetries?: number },
): ModelQueryResult<AnswerOf<Q>>;
export function useModelQuery(
  asked: ModelQuery,
  { key, maxRetries = 0 }: { key?: string; maxRetries?: number } = {},
): ModelQueryResult<unknown> {
  const client = useApolloClient();
  const modelQuery = useStableModelQuery(asked);
  // Kept when the variables change, so a "network-first" screen waits for its first fetch only,
  // not for each new set of variables.
  const fetcher = useInitRef(() => createModelFetcher(client, modelQuery)).current;
  const [lastOutcome, setOutcome] = useState<Outcome>();
  // An object rather than a number: a refetch leaves the count as it is and still has to run the
  // effect again.
  const [attempt, setAttempt] = useState({ retries: 0 });

  useEffect(() => {
    let isLatest = true;
    let unsubscribe: (() => void) | undefined;
    // Giving back the held outcome spares a render when nothing has changed.
    const show = (next: Outcome) => setOutcome((held) => (held && isSameOutcome(held, next) ? held : next));
    enqueueModelFetch(modelQuery, fetcher).then(
      ({ data, watcher }) => {
        // The cleanup has already run, so a listener added now would never be removed.
        if (!isLatest) return;
        show({ modelQuery, data });
        unsubscribe = subscribeModelQuery(modelQuery, watcher, (result) => {
          if (result.data) show({ modelQuery, data: result.data });
        });
      },
      (error: unknown) => {
        if (!isLatest) return;
        show({ modelQuery, error: toError(error) });
        // With maxRetries 3 the tries run at 0, 1, 2 and 3 retries, four in all. The failed
        // outcome stays meanwhile, so loading does not come back.
        if (attempt.retries < maxRetries) setAttempt({ retries: attempt.retries + 1 });
      },
    );
    return () => {
      isLatest = false;
      unsubscribe?.();
    };
  }, [modelQuery, fetcher, attempt, maxRetries]);

  // The answer for other variables is no answer.
  const outcome = lastOutcome?.modelQuery === modelQuery ? lastOutcome : undefined;
  // Without an outcome the cache is read once for each query, so a write to it before the fetch
  // ends does not show by itself.
  const answer = useMemo(
    () => outcome?.data ?? readModelQueryCache(client.cache, modelQuery) ?? undefined,
    [outcome, client, modelQuery],
  );
  // Spent retries stay spent: after 3 of 3, a refetch makes a single try.
  const refetch = useCallback(() => setAttempt(({ retries }) => ({ retries })), []);
  const hasFailed = Boolean(outcome?.error);
  useEffect(() => (hasFailed ? onRetryTime(refetch) : undefined), [hasFailed, refetch]);
  return {
    data: key && hasKey(answer, key) ? answer[key] : answer,
    loading: !outcome,
    error: outcome?.error,
    refetch,
  };
}

/** A factory remembers only its last query, so two screens with different variables get a new one at each render. */
function useStableModelQuery(modelQuery: ModelQuery): ModelQuery {
  const kept = useInitRef(() => modelQuery);
  const { query, params } = kept.current;
  // A new object with equal contents would make the effect unsubscribe and fetch again. Policies
  // are not compared, so a query that differs only in them leaves the first in place.
  if (query.raw !== modelQuery.query.raw || !isEqual(params, modelQuery.params)) kept.current = modelQuery;
  return kept.current;
}

function isSameOutcome(held: Outcome, next: Outcome): boolean {
  return (
    held.modelQuery === next.modelQuery && isSame(held.data, next.data) && isSame(held.error, next.error)
  );
}
