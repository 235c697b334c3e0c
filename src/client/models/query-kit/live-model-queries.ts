import type { ObservableSubscription } from '@apollo/client/core';
import isEqual from 'fast-deep-equal';
import { noop } from '@/foundation/functions';
import { includesQuery, type ModelQuery } from './define-model';
import type { ModelWatcher } from './model-fetcher';

type Listener = (result: { data: unknown }) => void;

interface LiveQuery {
  readonly modelQuery: ModelQuery;
  readonly watcher: ModelWatcher;
  readonly listeners: Listener[];
  subscription?: ObservableSubscription;
}

/** One watcher for each query and its variables, however many screens show it. */
export const liveModelQueries: LiveQuery[] = [];

export function subscribeModelQuery(
  modelQuery: ModelQuery,
  watcher: ModelWatcher,
  listener: Listener,
): () => void {
  const live = findServing(modelQuery) ?? addLiveQuery(modelQuery, watcher);
  live.listeners.push(listener);
  if (!live.subscription) listen(live);
  // The client keeps a watcher up to date until its last observer has left, also one that never had any.
  if (live.watcher !== watcher) watcher.subscribe(noop, noop).unsubscribe();

  return () => {
    const holder = liveModelQueries.find(({ listeners }) => listeners.includes(listener));
    holder?.listeners.splice(holder.listeners.indexOf(listener), 1);
    if (holder?.listeners.length === 0) removeLiveQuery(holder);
  };
}

export function refetchAllModelQueries(): void {
  // After a failure the screens keep what they show; the links have logged it.
  for (const { watcher } of liveModelQueries) watcher.refetch().catch(noop);
}

function findServing(modelQuery: ModelQuery): LiveQuery | undefined {
  return [...liveModelQueries]
    .reverse()
    .find((live) => isSameQuery(live.modelQuery, modelQuery) || includesQuery(live.modelQuery, modelQuery));
}

function isSameQuery(one: ModelQuery, other: ModelQuery): boolean {
  return one.query.raw === other.query.raw && isEqual(one.params, other.params);
}

function addLiveQuery(modelQuery: ModelQuery, watcher: ModelWatcher): LiveQuery {
  const included = liveModelQueries.find((live) => includesQuery(modelQuery, live.modelQuery));
  if (included) removeLiveQuery(included);
  const live = { modelQuery, watcher, listeners: included?.listeners ?? [] };
  liveModelQueries.push(live);
  return live;
}

function removeLiveQuery(live: LiveQuery): void {
  live.subscription?.unsubscribe();
  liveModelQueries.splice(liveModelQueries.indexOf(live), 1);
}

function listen(live: LiveQuery): void {
  const observer = {
    next(result: { data: unknown }) {
      for (const listener of [...live.listeners]) listener(result);
    },
    // A failed refetch ends the subscription, and the screens would never hear of a change again.
    error() {
      live.subscription = live.watcher.resubscribeAfterError(observer);
    },
  };
  live.subscription = live.watcher.resubscribeAfterError(observer);
}
