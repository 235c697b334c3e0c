// biome-ignore-all lint/complexity/noThisInStatic: list types are inherited, `this` is the one asked.

import { getOrCreate } from '@/foundation/functions';
import { Emitter, type EmitterListener } from '../events/emitter';
import { EmitterEvent } from '../events/emitter-event';
import {
  CORE,
  isModel,
  type ListedModel,
  type MemberListener,
  methodsOf,
  type SetOptions,
} from '../model-core';
import { type Inherited, inherit } from '../objects/inherit';
import { ListLookup } from './list-lookup';
import { PresetSlots } from './preset-slots';
import { type Comparator, sortModels } from './sort-models';
import { createIterator, type Pattern, type Predicate } from './where';

export interface ListOptions extends Pick<SetOptions, 'rev' | 'silent' | 'sync' | 'clean' | 'reset'> {
  /** Gives a new list of the given models in place of this one. */
  clone?: boolean;
  /** False removes every model that is not among the given ones. */
  merge?: boolean;
  /** "preset" keeps the order of the given models. */
  sort?: boolean | 'preset';
}

export interface SortOptions {
  silent?: boolean;
  reverse?: boolean;
  /** Sorts a copy and leaves the list as it is. */
  clone?: boolean;
}

/** What a list needs of the class of its models. */
export interface ListedClass<M extends ListedModel> {
  new (record?: object, options?: { rev?: number }): M;
  readonly prototype: M & { readonly idAttr: string };
  /** The registry of the class. */
  readonly all: ModelList<M>;
}

/** Models, records of models, or one of either. */
export type ListInput<M> = Iterable<M | object> | object | null | undefined;

type ModelCallback<M extends ListedModel, R> = (model: M, slot: number, list: ModelList<M>) => R;

/** An ordered collection of models with slots like those of an array. */
export class ModelList<M extends ListedModel = ListedModel> extends Emitter {
  static override readonly version: string = '0.14.0';
  /** Attributes whose value finds a model, as its id does. */
  static uniqueIndexes: readonly string[] = [];

  /** Set by the model class that owns the list type. */
  declare readonly Model: ListedClass<M>;
  declare comparator?: Comparator<M>;
  /** A list that is not local also registers its models with their class. */
  declare local?: boolean;

  [slot: number]: M;
  length = 0;

  /** A derived list has none until something is looked up in it. */
  private lookup: ListLookup<M> | null = null;
  private isSubscribed = true;
  private isSetting = false;
  /** Models were registered since the last sort. */
  private isUnsorted = false;
  private updateTimer: ReturnType<typeof setTimeout> | undefined;
  /** Models that were asked for by an id that no model has yet. */
  private placeholders: Map<string, M> | undefined;

  static extend(members: object): typeof ModelList & Inherited {
    return inherit(this, members);
  }

  static addIndex(attribute: string, isUnique?: boolean): void {
    if (!isUnique) throw new Error('todo: Нужно думать');
    this.uniqueIndexes = [...this.uniqueIndexes, attribute];
  }

  static pluck<M extends ListedModel>(list: ModelList<M>, attribute: string): unknown[] {
    return list.pluck(attribute);
  }

  /** With nothing but the lazy flag: a derived list, which its maker fills slot by slot. */
  constructor(models?: ListInput<M>, isLazy = false, options: Pick<ListOptions, 'rev'> = {}) {
    super();
    if (models) this.set(models, { silent: true, rev: options.rev });
    else if (isLazy) this.isSubscribed = false;
  }

  override on<A extends readonly unknown[]>(types: string, listener: EmitterListener<A>): this {
    if (!this.isSubscribed) {
      this.isSubscribed = true;
      for (const model of this) this.follow(model);
    }
    return super.on(types, listener);
  }

  get(key: unknown): M | undefined {
    return this.getLookup().find(key);
  }

  /** Never without an answer: an id that no model has gives a placeholder, the same one each time. */
  getSafe(key: unknown): M {
    const { all, prototype } = this.Model;
    const found = this.get(key) ?? all.get(key);
    if (found) return found;
    const id = readId(key, prototype.idAttr);
    if (id === undefined || id === null) return new this.Model();
    all.placeholders ??= new Map();
    return getOrCreate(all.placeholders, String(id), () => new this.Model({ [prototype.idAttr]: id }));
  }

  contains(key: unknown): boolean {
    return this.get(key) !== undefined;
  }

  /** The last slot whose model has the key's id or client id, else -1. */
  indexOf(key: unknown): number {
    const isRecord = typeof key === 'object' && key !== null;
    const id = isRecord ? readId(key, this.Model.prototype.idAttr) : key;
    const cid = isModel(key) ? key[CORE].cid : isRecord ? Reflect.get(key, 'cid') : key;
    for (let slot = this.length - 1; slot >= 0; slot--) {
      const core = this[slot]?.[CORE];
      if (!core) continue;
      if (core.cid === cid || (core.id !== null && String(core.id) === String(id))) return slot;
    }
    return -1;
  }

  first(): M | undefined {
    return this[0];
  }

  last(): M | undefined {
    return this[this.length - 1];
  }

  eq(slot: number): M | undefined {
    return this[slot];
  }

  toArray(): M[] {
    return Array.from(this);
  }

  toJSON(raw?: boolean): unknown[] {
    return this.map((model) => methodsOf(model).toJSON.call(model, raw));
  }

  pluck(attribute: string): unknown[] {
    return this.map((model) => methodsOf(model).get.call(model, attribute));
  }

  sum(attribute: string): number {
    return this.pluck(attribute).reduce<number>((total, value) => total + Number(value), 0);
  }

  avg(attribute: string): number {
    return this.sum(attribute) / this.length;
  }

  each(callback: ModelCallback<M, unknown>, context?: unknown): this {
    for (let slot = 0; slot < this.length; slot++) {
      const model = this[slot];
      if (model) callback.call(context, model, slot, this);
    }
    return this;
  }

  forEach(callback: ModelCallback<M, unknown>, context?: unknown): this {
    return this.each(callback, context);
  }

  map<R>(callback: ModelCallback<M, R>, context?: unknown): R[] {
    return this.toArray().map((model, slot) => callback.call(context, model, slot, this));
  }

  some(callback: ModelCallback<M, unknown>, context: unknown = this): boolean {
    return this.toArray().some((model, slot) => callback.call(context, model, slot, this));
  }

  every(callback: ModelCallback<M, unknown>, context: unknown = this): boolean {
    return this.toArray().every((model, slot) => callback.call(context, model, slot, this));
  }

  /** Without an initial value it starts from the first model. */
  reduce<R>(callback: (result: R, model: M, slot: number, list: ModelList<M>) => R, ...initial: [R] | []): R {
    const models = this.toArray();
    const first = initial.length > 0 ? 0 : 1;
    let result = (initial.length > 0 ? initial[0] : models[0]) as R;
    models.slice(first).forEach((model, position) => {
      result = callback(result, model, position + first, this);
    });
    return result;
  }

  /** A derived list of the models that satisfy the predicate or hold the pattern. */
  filter(predicate: Predicate<M> | Pattern, context?: unknown): ModelList<M>;
  filter(predicate: Predicate<M> | Pattern, context: unknown, isFirstOnly: true): M | undefined;
  filter(predicate: Predicate<M> | Pattern, context?: unknown, isFirstOnly = false): unknown {
    const test = createIterator(predicate, context);
    const models = this.toArray();
    if (isFirstOnly) return models.find((model, slot) => test(model, slot, this));
    return this.derive(models.filter((model, slot) => test(model, slot, this)));
  }

  where(predicate: Predicate<M> | Pattern, context?: unknown): ModelList<M> {
    return this.filter(predicate, context);
  }

  find(predicate: Predicate<M> | Pattern, context?: unknown): M | undefined {
    return this.filter(predicate, context, true);
  }

  findWhere(predicate: Predicate<M> | Pattern, context?: unknown): M | undefined {
    return this.find(predicate, context);
  }

  slice(begin?: number, end?: number): ModelList<M> {
    return this.derive(this.toArray().slice(begin, end));
  }

  clone(): ModelList<M> {
    return this.slice();
  }

  /** Adds new models and lets the present ones take their records. */
  set(models: ListInput<M>, options?: ListOptions | true): ModelList<M> {
    const listOptions = options === true ? { silent: true } : (options ?? {});
    const prepared = this.merge(models, listOptions);
    return listOptions.clone ? this.derive(prepared) : this;
  }

  reset(models?: ListInput<M>, options?: ListOptions | true): ModelList<M> {
    const listOptions = options === true ? { silent: true } : options;
    return this.set(models, { ...listOptions, reset: true, clone: false });
  }

  create(record: object, options?: ListOptions | true): M {
    const { model } = this.prepare(record, options === true ? {} : (options ?? {}));
    this.set(model, options);
    return model;
  }

  remove(model: M): this {
    if (!this.getLookup().has(model)) return this;
    let slot = this.length - 1;
    while (slot >= 0 && this[slot] !== model) slot -= 1;
    if (slot < 0) return this;
    for (let next = slot + 1; next < this.length; next++) this[next - 1] = this[next] as M;
    delete this[this.length - 1];
    this.length -= 1;
    this.release(model);
    if (!this.isSetting) this.scheduleUpdate();
    return this;
  }

  sort(comparator?: Comparator<M> | null, options?: SortOptions | true): ModelList<M> {
    const {
      silent = false,
      reverse = false,
      clone = false,
    } = options === true ? { silent: true } : (options ?? {});
    const order = comparator ?? this.comparator ?? this.Model.prototype.idAttr;
    const sorted = sortModels(this.toArray(), order, reverse);
    const list = clone ? this.derive(sorted) : this.fill(sorted);
    if (!silent) list.trigger('sort', list);
    return list;
  }

  /** Destroys every model. */
  destroy(): this {
    for (let slot = this.length - 1; slot >= 0; slot--) {
      const model = this[slot];
      if (model) methodsOf(model).destroy.call(model);
    }
    return this;
  }

  /** Hears the models of the list. */
  handleEvent(event: EmitterEvent, model: M): void {
    if (event.type === 'remove' || event.type === 'destroy') {
      // A model also passes on the end of a nested one, and then tells what that changes: it stays itself.
      if (event.allChanged === undefined) this.remove(model);
      return;
    }
    this.lookup?.enterId(model);
    event.list = this;
    this.trigger(event, model);
    if (!this.isSetting) this.scheduleUpdate();
  }

  *[Symbol.iterator](): IterableIterator<M> {
    for (let slot = 0; slot < this.length; slot++) {
      const model = this[slot];
      if (model) yield model;
    }
  }

  /** Gives the models of the records in their order; all of them are now in the list. */
  private merge(models: ListInput<M>, options: ListOptions): M[] {
    const inputs = toInputs(models);
    const previousModels = options.reset ? this.clear() : [];
    const isReset = previousModels.length > 0 || (options.reset === true && inputs.length > 0);
    const added = options.silent ? null : new EmitterEvent({ type: 'add', list: this });
    const slots = options.sort === 'preset' ? new PresetSlots(this) : null;
    const prepared: M[] = [];
    let isChanged = isReset;
    let isSorted = false;

    const wasSetting = this.isSetting;
    this.isSetting = true;
    try {
      inputs.forEach((input, position) => {
        const { model, isMerged } = this.prepare(input, options);
        prepared.push(model);
        if (this.enter(model, added) || isMerged) isChanged = true;
        if (slots?.place(model, position)) isSorted = true;
      });
      if (options.merge === false && this.keepOnly(prepared)) isChanged = true;
      const isOrdered =
        options.sort === true || (options.sort === undefined && this.comparator !== undefined);
      if (isChanged && isOrdered && !isSorted) {
        this.sort(null, true);
        isSorted = true;
      }
    } finally {
      this.isSetting = wasSetting;
    }

    if (!options.silent) {
      if (isSorted) this.trigger('sort', this);
      if (isReset) this.trigger({ type: 'reset', models: this, previousModels }, this);
      if (isSorted || isChanged) this.announceUpdate();
    }
    return prepared;
  }

  /** The model that a record belongs to, or a new one. */
  private prepare(input: M | object, options: ListOptions): { model: M; isMerged: boolean } {
    const { Model, local } = this;
    if (input instanceof Model) return { model: input, isMerged: false };

    const { rev, sync, clean } = options;
    const found = this.get(input) ?? (local ? undefined : Model.all.get(input));
    if (found) {
      const changeCount = found[CORE].changeCount;
      methodsOf(found).set.call(found, input, { rev, sync, clean });
      return { model: found, isMerged: found[CORE].changeCount !== changeCount };
    }
    const model = new Model(input, { rev });
    if (!local) Model.all.register(model);
    return { model, isMerged: false };
  }

  /** Like a `set` of one model, but a thousand of them are sorted and announced as one. */
  private register(model: M): void {
    if (!this.enter(model, new EmitterEvent({ type: 'add', list: this }))) return;
    this.isUnsorted = this.comparator !== undefined;
    this.scheduleUpdate();
  }

  /** Appends the model unless the list has it. */
  private enter(model: M, added: EmitterEvent | null): boolean {
    const lookup = this.getLookup();
    if (lookup.has(model)) return false;
    lookup.add(model);
    this.placeholders?.delete(String(model[CORE].id));
    this[this.length] = model;
    this.length += 1;
    if (this.isSubscribed) this.follow(model);
    if (added) {
      added.target = model;
      this.trigger(added, model);
    }
    return true;
  }

  /** Takes all models out and gives them. */
  private clear(): M[] {
    const models = this.toArray();
    for (const model of models) this.unfollow(model);
    this.fill([]);
    this.lookup = null;
    return models;
  }

  private keepOnly(models: readonly M[]): boolean {
    const kept = new Set(models);
    const removed = this.toArray().filter((model) => !kept.has(model));
    if (removed.length === 0) return false;
    // All at once: taking them out one by one would move the rest of the list each time.
    this.fill(this.toArray().filter((model) => kept.has(model)));
    for (const model of removed) this.release(model);
    return true;
  }

  /** Forgets a model that has left its slot. */
  private release(model: M): void {
    this.unfollow(model);
    this.getLookup().remove(model);
    this.trigger({ type: 'remove', list: this, target: model }, model);
  }

  private derive(models: readonly M[]): ModelList<M> {
    const ListType = this.constructor as new (models: undefined, isLazy: true) => ModelList<M>;
    return new ListType(undefined, true).fill(models);
  }

  private fill(models: readonly M[]): this {
    models.forEach((model, slot) => {
      this[slot] = model;
    });
    for (let slot = this.length - 1; slot >= models.length; slot--) delete this[slot];
    this.length = models.length;
    return this;
  }

  private getLookup(): ListLookup<M> {
    if (!this.lookup) {
      this.lookup = new ListLookup(this.Model.prototype.idAttr, this.constructor as typeof ModelList);
      for (const model of this) this.lookup.add(model);
    }
    return this.lookup;
  }

  private follow(model: M): void {
    model[CORE].lists.push(this as MemberListener);
  }

  private unfollow(model: M): void {
    const { lists } = model[CORE];
    const index = lists.indexOf(this as MemberListener);
    if (index >= 0) lists.splice(index, 1);
  }

  private announceUpdate(): void {
    if (this.isUnsorted) {
      this.isUnsorted = false;
      this.sort();
    }
    clearTimeout(this.updateTimer);
    this.updateTimer = undefined;
    this.trigger('update', this);
  }

  /** Many changes of one task are one update. */
  private scheduleUpdate(): void {
    this.updateTimer ??= setTimeout(() => this.announceUpdate(), 0);
  }
}

ModelList.prototype.local = false;

function toInputs<M>(models: ListInput<M>): (M | object)[] {
  if (models === null || models === undefined) return [];
  return Symbol.iterator in models ? Array.from(models as Iterable<M | object>) : [models];
}

function readId(key: unknown, idAttribute: string): unknown {
  if (isModel(key)) return key[CORE].id;
  return typeof key === 'object' && key !== null ? Reflect.get(key, idAttribute) : key;
}
