import { checkScheme } from './attributes/check-scheme';
import type { ModelList } from './lists/list';
import { BaseModel } from './model';
import { type ChangeList, methodsOf } from './model-core';
import { lazyValue } from './objects/property-descriptors';

/** A model that reads like a plain record of its kind. */
export type ModelRecord<T extends object> = BaseModel & Readonly<T>;

export interface MapToModels<T extends object> {
  (records: readonly Partial<T>[]): ModelList<ModelRecord<T>>;
  (record: Partial<T>): ModelRecord<T>;
}

/** Makes, finds, changes and drops the models of one kind. */
export class ModelFactory<T extends object> {
  private readonly getClass = lazyValue(() =>
    BaseModel.extend({
      idAttr: this.idKey,
      className: this.name,
      defaults: this.scheme as Record<string, unknown>,
      getters: true,
      factory: this,
    }),
  );

  constructor(
    readonly name: string,
    readonly scheme: T,
    readonly idKey: string,
  ) {}

  /** The model class of the kind. It is made with the first model: many kinds are described and not used. */
  get internal(): typeof BaseModel {
    return this.getClass();
  }

  get internal_runtimeList(): ModelList<ModelRecord<T>> {
    return this.internal.all as unknown as ModelList<ModelRecord<T>>;
  }

  /** The registered model with the id or client id. */
  readonly get = (key: unknown): ModelRecord<T> | undefined => this.internal_runtimeList.get(key);

  /** The registered models of the records; a record whose id is known updates its model. */
  readonly map = ((input: object) => this.internal.map(input)) as MapToModels<T>;

  readonly create = (record: Partial<T> = {}): ModelRecord<T> => this.internal_runtimeList.create(record);

  /** Takes the model out of the registry; other lists keep it. */
  readonly dispose = (model: ModelRecord<T>): void => {
    this.internal_runtimeList.remove(model);
  };

  isModel(value: unknown): value is ModelRecord<T> {
    return value instanceof this.internal;
  }

  /** The key is an id or a record that holds one. */
  has(key: unknown): boolean {
    const id: unknown = typeof key === 'object' && key !== null ? Reflect.get(key, this.idKey) : key;
    return this.get(id) !== undefined;
  }

  update(model: ModelRecord<T>, updater: ModelUpdater<T>): void {
    this.legacySyncSet(model, updater(model), false);
  }

  /** Merges values that count as saved into the model and gives the paths that changed. */
  legacySyncSet(model: ModelRecord<T>, values: ModelUpdate<T>, isSilent: boolean): string[] {
    if (!values || values === model) return [];
    const changes: ChangeList = new Map();
    methodsOf(model).set.call(model, values, { clean: true, sync: true, silent: isSilent, changes });
    return Array.from(changes.keys());
  }
}

export type ModelUpdate<T extends object> = Partial<T> | ModelRecord<T> | null | undefined;
export type ModelUpdater<T extends object> = (model: ModelRecord<T>) => ModelUpdate<T>;

export interface DescribeModelOptions {
  /** The attribute that tells the models apart; without it they are found by client id only. */
  idKey?: string;
}

/** Describes a kind of record by its name and defaults. */
export function describeModel<T extends object>(
  name: string,
  scheme: T,
  { idKey = 'undefined_idKey' }: DescribeModelOptions = {},
): ModelFactory<T> {
  const given: unknown = scheme;
  checkScheme(name, given);
  return new ModelFactory(name, scheme, idKey);
}

/** @public */
export function isModelFactory(value: unknown): value is ModelFactory<object> {
  return typeof value === 'object' && value !== null && 'map' in value;
}

/** Changes a model through the factory that its class belongs to. */
export function updateModel<T extends object>(model: ModelRecord<T>, updater: ModelUpdater<T>): void {
  const { factory } = methodsOf(model) as unknown as { factory: ModelFactory<T> };
  factory.update(model, updater);
}

/** Defaults for the nested fields of a scheme. */
export const ref = {
  model: <T extends object>(factory: ModelFactory<T>): ModelRecord<T> => factory.map({}),
  array: <T extends object>(factory: ModelFactory<T>): ModelList<ModelRecord<T>> => factory.map([]),
};
