import { getOrCreate } from '@/foundation/functions';
import { isDeepEqual } from '../models/comparison/is-deep-equal';
import type { ModelFactory, ModelRecord } from '../models/model-factory';

interface ListDescriptor<T extends object> {
  type: 'list';
  fetch: () => PromiseLike<readonly Partial<T>[]>;
  /** How long an answer may serve equal calls, in milliseconds; by default only while it is on its way. */
  ttl?: number;
}

interface OneDescriptor<T extends object> {
  type: 'one';
  fetch: () => PromiseLike<Partial<T>>;
  ttl?: number;
  id?: unknown;
  /** Whether a registered model already holds everything that the call asks for. */
  isDataFully?: (model: ModelRecord<T>) => boolean;
  /** Without one, a complete model is given at once and brought up to date when the answer arrives. */
  fetchPolicy?: 'cache-first' | 'network-only';
}

interface SaveDescriptor<T extends object> {
  type: 'save';
  fetch: () => PromiseLike<Partial<T> | null | undefined>;
  id?: unknown;
  data: Partial<T>;
}

interface DeleteDescriptor<T extends object> {
  type: 'delete';
  fetch: () => PromiseLike<unknown>;
  model: ModelRecord<T>;
}

type ModelSourceDescriptor<T extends object> =
  ListDescriptor<T> | OneDescriptor<T> | SaveDescriptor<T> | DeleteDescriptor<T>;

type Describer<T extends object> = (argument: never) => ModelSourceDescriptor<T>;

type SourceResult<T extends object, D> = D extends { type: 'list' } ? ModelRecord<T>[] : ModelRecord<T>;

export type ModelSource<T extends object, D extends Record<string, Describer<T>>> = {
  readonly [K in keyof D]: (...args: Parameters<D[K]>) => Promise<SourceResult<T, ReturnType<D[K]>>>;
};

interface CachedFetch {
  /** Each method has its own: equal arguments of another one ask for something else. */
  describer: unknown;
  argument: unknown;
  result: Promise<unknown>;
  expiresAt: number;
}

const fetchesByFactory = new WeakMap<object, Set<CachedFetch>>();

/** Joins a kind of model to the fetches that fill it. */
export function createModelSource<T extends object, D extends Record<string, Describer<T>>>(
  factory: ModelFactory<T>,
  make: () => D,
): ModelSource<T, D> {
  const methods = Object.entries(make()).map(([name, describer]) => [
    name,
    async (argument: never) => {
      const descriptor = describer(argument);
      switch (descriptor.type) {
        case 'list': {
          const records = await fetchShared(factory, describer, argument, descriptor);
          return records.map((record) => factory.map(record));
        }
        case 'save':
          return save(factory, descriptor);
        case 'delete':
          await descriptor.fetch();
          factory.dispose(descriptor.model);
          return descriptor.model;
        default:
          return fetchOne(factory, descriptor, () => fetchShared(factory, describer, argument, descriptor));
      }
    },
  ]);
  return Object.fromEntries(methods);
}

/**
 * Every later call fetches again.
 * @public
 */
export function invalidateModelSource<T extends object>(factory: ModelFactory<T>): void {
  fetchesByFactory.delete(factory);
}

async function save<T extends object>(
  factory: ModelFactory<T>,
  { id, data, fetch }: SaveDescriptor<T>,
): Promise<ModelRecord<T>> {
  const model = factory.get(id ?? Reflect.get(data, factory.idKey));
  const answer = await fetch();
  if (!model) return factory.map({ ...data, ...answer });
  factory.update(model, () => answer);
  return model;
}

async function fetchOne<T extends object>(
  factory: ModelFactory<T>,
  { id, isDataFully, fetchPolicy }: OneDescriptor<T>,
  fetch: () => Promise<Partial<T>>,
): Promise<ModelRecord<T>> {
  const model = id ? factory.get(id) : undefined;
  const isComplete = model !== undefined && isDataFully?.(model) === true;
  if (isComplete && fetchPolicy === 'cache-first') return model;

  const mapped = fetch().then((record) => factory.map(record));
  if (!isComplete || fetchPolicy === 'network-only') return mapped;
  // The caller has what was asked for: an update that fails is nobody's loss.
  mapped.catch(() => {});
  return model;
}

/** Calls with equal arguments share a fetch that is still running. */
function fetchShared<T extends object, R>(
  factory: ModelFactory<T>,
  describer: Describer<T>,
  argument: unknown,
  { fetch, ttl = 0 }: { fetch: () => PromiseLike<R>; ttl?: number },
): Promise<R> {
  const now = Date.now();
  const fetches = getOrCreate(fetchesByFactory, factory, () => new Set());
  for (const entry of fetches) {
    if (entry.expiresAt <= now) fetches.delete(entry);
    else if (entry.describer === describer && isDeepEqual(entry.argument, argument))
      return entry.result as Promise<R>;
  }

  const result = Promise.resolve(fetch());
  const entry: CachedFetch = { describer, argument, result, expiresAt: Number.POSITIVE_INFINITY };
  fetches.add(entry);
  const release = (expiresAt: number) => {
    entry.expiresAt = expiresAt;
    if (expiresAt <= Date.now()) fetches.delete(entry);
  };
  // A failure never serves a later call.
  result.then(
    () => release(now + ttl),
    () => release(0),
  );
  return result;
}
