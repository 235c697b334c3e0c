import type {
  DocumentNode,
  OperationVariables,
  TypedDocumentNode,
  WatchQueryFetchPolicy,
} from '@apollo/client/core';
import { mapValues } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import { getDefaultFetchPolicy } from '@/client/graphql';

/** What the tables of the kit know of a query, whatever it answers. */
export interface AnyQueryDefinition {
  readonly raw: DocumentNode;
  /** Documents that an answer to this one answers too, given equal variables. */
  readonly includes: readonly DocumentNode[];
  readonly options: QueryCallbacks<unknown>;
}

interface QueryCallbacks<D> {
  onSuccess?(data: D): void;
  onError?(error: unknown): void;
}

export interface QueryDefinition<D, V> extends AnyQueryDefinition {
  readonly raw: TypedDocumentNode<D, V>;
  readonly options: QueryCallbacks<D>;
}

/** With "network-first" a screen's first fetch waits for the server although the cache could answer. */
type CachePolicy = 'cache-first' | 'network-first';

export interface ModelQuery<Q extends AnyQueryDefinition = AnyQueryDefinition> {
  readonly query: Q;
  readonly params: OperationVariables;
  readonly fetchPolicy: WatchQueryFetchPolicy;
  readonly cachePolicy: CachePolicy;
}

export type AnswerOf<Q> = Q extends QueryDefinition<infer D, infer _V> ? D : unknown;
type VariablesOf<Q> = Q extends QueryDefinition<infer _D, infer V> ? V : OperationVariables;

interface ModelFactory<Q extends AnyQueryDefinition = AnyQueryDefinition> {
  (variables?: VariablesOf<Q>): ModelQuery<Q>;
  readonly query: Q;
}

type QueryGroup = Readonly<Record<string, AnyQueryDefinition>>;

interface ModelEntry {
  query: AnyQueryDefinition | QueryGroup;
  fetchPolicy?: WatchQueryFetchPolicy;
  cachePolicy?: CachePolicy;
  /** Tells the reader what the factory takes. */
  params?: Readonly<Record<string, string>>;
}

type Factories<Q> = Q extends AnyQueryDefinition
  ? ModelFactory<Q>
  : { readonly [Name in keyof Q]: Factories<Q[Name]> };

type Model<Definition extends Record<string, ModelEntry>> = {
  readonly [Name in keyof Definition]: Factories<Definition[Name]['query']>;
};

interface AnyFactory {
  (): ModelQuery;
  readonly query: AnyQueryDefinition;
}

export type AnyModel = Readonly<Record<string, AnyFactory | Readonly<Record<string, AnyFactory>>>>;

export function defineQuery<D, V>(
  raw: TypedDocumentNode<D, V>,
  includes: readonly DocumentNode[] = [],
  options: QueryCallbacks<D> = {},
): QueryDefinition<D, V> {
  return { raw, includes, options };
}

/** Gives a factory of model queries for each name, or for a group one for each of its names. */
export function defineModel<Definition extends Record<string, ModelEntry>>(
  definition: Definition,
): Model<Definition>;
export function defineModel(definition: Record<string, ModelEntry>): AnyModel {
  return mapValues(definition, (entry) =>
    isQueryDefinition(entry.query)
      ? createFactory(entry.query, entry)
      : mapValues(entry.query, (query) => createFactory(query, entry)),
  );
}

function isQueryDefinition(query: ModelEntry['query']): query is AnyQueryDefinition {
  return 'raw' in query && 'includes' in query;
}

function createFactory(query: AnyQueryDefinition, { fetchPolicy, cachePolicy }: ModelEntry): AnyFactory {
  // Requests are shared by the identity of their model query.
  let last: ModelQuery | undefined;
  function factory(params: OperationVariables = {}): ModelQuery {
    if (!last || !isEqual(last.params, params)) {
      last = {
        query,
        params,
        fetchPolicy: fetchPolicy ?? getDefaultFetchPolicy(),
        cachePolicy: cachePolicy ?? 'cache-first',
      };
    }
    return last;
  }
  return Object.assign(factory, { query });
}

/** Whether an answer to the first is also one to the second, which asks with another document. */
export function includesQuery(wider: ModelQuery, narrower: ModelQuery): boolean {
  return wider.query.includes.includes(narrower.query.raw) && isEqual(wider.params, narrower.params);
}
