import { createOpenPromise, type OpenPromise } from '@/foundation/async';
import { includesQuery, type ModelQuery } from './define-model';
import type { ModelFetcher, ModelFetchResult } from './model-fetcher';

const WINDOW_MS = 1;

interface PendingFetch {
  readonly outcome: OpenPromise<ModelFetchResult>;
  readonly fetcher: ModelFetcher;
  /** Fetches of included queries, which this one settles. */
  readonly linked: readonly PendingFetch[];
  /** Unset while it is queued. */
  state?: 'fetch' | 'resolve' | 'reject';
}

const pendingFetches = new Map<ModelQuery, PendingFetch>();
let isWindowOpen = false;

/** Screens that mount together ask together: a query that another one includes is not sent. */
export function enqueueModelFetch(modelQuery: ModelQuery, fetcher: ModelFetcher): Promise<ModelFetchResult> {
  const others = [...pendingFetches];
  const shared =
    pendingFetches.get(modelQuery) ?? others.find(([other]) => includesQuery(other, modelQuery))?.[1];
  if (shared) return shared.outcome.promise;

  const included = others.filter(([other]) => includesQuery(modelQuery, other));
  for (const [other] of included) pendingFetches.delete(other);
  const pending: PendingFetch = {
    outcome: createOpenPromise(),
    fetcher,
    linked: included.flatMap(([, other]) => [other, ...other.linked]),
  };
  pendingFetches.set(modelQuery, pending);
  openWindow();
  return pending.outcome.promise;
}

function openWindow(): void {
  if (isWindowOpen) return;
  isWindowOpen = true;
  setTimeout(() => {
    isWindowOpen = false;
    for (const [modelQuery, pending] of [...pendingFetches]) {
      if (!pending.state) runFetch(modelQuery, pending);
    }
  }, WINDOW_MS);
}

function runFetch(modelQuery: ModelQuery, pending: PendingFetch): void {
  const { options } = modelQuery.query;
  const finish = (state: 'resolve' | 'reject') => {
    // An including query may have taken this one's place, and a later call the place after that.
    if (pendingFetches.get(modelQuery) === pending) pendingFetches.delete(modelQuery);
    pending.state = state;
    return [pending, ...pending.linked];
  };
  pending.state = 'fetch';
  pending.fetcher.fetch(modelQuery).then(
    (result) => {
      for (const { outcome } of finish('resolve')) outcome.resolve(result);
      options.onSuccess?.(result.data);
    },
    (error: unknown) => {
      for (const { outcome } of finish('reject')) outcome.reject(error);
      options.onError?.(error);
    },
  );
}
