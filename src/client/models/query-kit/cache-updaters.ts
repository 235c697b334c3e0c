/*
 * Turns a model into a flat list of updaters, one for each of its queries, for rewriting cached
 * answers. Updating all goes through the same single update, once for each set of variables that
 * live watchers and registrations know for the query. The list also carries the cache and a way to
 * get the updaters of another model.
 */
import type { ApolloCache, OperationVariables, Unmasked } from '@apollo/client/core';
import type { AnyModel, AnyQueryDefinition } from './define-model';
import { getModelQueryParams } from './model-params';

type Change<D> = (answer: Unmasked<D>) => Unmasked<D> | undefined;

/** Rewrites cached answers of one query. An answer that is not cached stays so; a change may give nothing. */
interface CacheUpdater {
  /** The factory's name in its model: "one", "list.base". */
  readonly type: string;
  readonly cache: ApolloCache<unknown>;
  readonly query: AnyQueryDefinition;
  update: <D>(variables: OperationVariables, change: Change<D>) => void;
  updateAll: <D>(change: Change<D>) => void;
}

export type CacheUpdaters = readonly CacheUpdater[] & {
  cache: ApolloCache<unknown>;
  for: (model: AnyModel) => readonly CacheUpdater[];
};

export function createCacheUpdaters(cache: ApolloCache<unknown>, model: AnyModel): CacheUpdaters {
  // A group is flattened: { list: { short, long } } gives "list.short" and "list.long".
  const list = (of: AnyModel) =>
    Object.entries(of).flatMap(([name, entry]) =>
      typeof entry === 'function'
        ? [createUpdater(name, cache, entry.query)]
        : Object.entries(entry).map(([subName, { query }]) =>
            createUpdater(`${name}.${subName}`, cache, query),
          ),
    );
  return Object.assign(list(model), { cache, for: list });
}

function createUpdater(type: string, cache: ApolloCache<unknown>, query: AnyQueryDefinition): CacheUpdater {
  function update<D>(variables: OperationVariables, change: Change<D>): void {
    // With overwrite, merge functions of the cache get no existing data, so a list that the change
    // has shortened replaces the old one.
    cache.updateQuery<D>(
      { query: query.raw, variables, overwrite: true },
      (answer) => answer && change(answer),
    );
  }
  return {
    type,
    cache,
    query,
    update,
    updateAll(change) {
      for (const variables of getModelQueryParams(query)) update(variables, change);
    },
  };
}
