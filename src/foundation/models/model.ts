// biome-ignore-all lint/complexity/noThisInStatic: the operations of a class are inherited, `this` is the class asked.

import { applyRecord } from './attributes/apply-record';
import { toPlain } from './attributes/copy-default';
import { fillAttributes } from './attributes/model-attributes';
import { PathAccessor } from './attributes/path-accessor';
import { readPath } from './attributes/read-path';
import { listTypes } from './attributes/scheme';
import { differs } from './comparison/differs';
import { Emitter, type EmitterListener } from './events/emitter';
import { EmitterEvent } from './events/emitter-event';
import { type ListedClass, type ListInput, type ListOptions, ModelList } from './lists/list';
import {
  type Attributes,
  type ChangeList,
  CORE,
  createCore,
  type GetterWatcher,
  getterWatch,
  isModel,
  type ListedModel,
  type ModelCore,
  methodsOf,
  type SetOptions,
} from './model-core';
import { emitChanges, mergeNestedChanges } from './model-events';
import { buildModelKind, KIND, type ModelKind, type ModelSettings } from './model-kind';
import { type Inherited, inherit } from './objects/inherit';
import { defineProperties, getLazyPropertyDescriptor } from './objects/property-descriptors';

/** Makes list types for classes. */
type ListType = Pick<typeof ModelList, 'extend'>;

interface BoundListType extends Omit<typeof ModelList, 'prototype'> {
  new (
    models?: ListInput<BaseModel>,
    isLazy?: boolean,
    options?: Pick<ListOptions, 'rev'>,
  ): ModelList<BaseModel>;
}

export type ModelMembers = Partial<ModelSettings> & { List?: ListType } & Record<string, unknown>;

/** What a list wants to know of its models. */
const MEMBER_EVENTS = new Set(['sync', 'change', 'remove', 'destroy']);

/**
 * A record whose changes are noted and announced path by path. Classes for one kind of record are made with
 * `extend`; each keeps a registry of its models, so that one id is one model.
 */
export class BaseModel extends Emitter implements ListedModel {
  static override readonly version: string = '0.15.0';
  static readonly notEqual = differs;
  /** The list type of the class. */
  declare static readonly List: BoundListType;
  /** The registry of the class. */
  declare static readonly all: ModelList<BaseModel>;

  declare readonly className: string;
  declare readonly idAttr: string;
  declare readonly defaults: Attributes;
  declare readonly required: ModelSettings['required'];
  declare readonly getters: ModelSettings['getters'];
  declare readonly valueValidator: ModelSettings['valueValidator'];
  declare readonly shortcuts: ModelSettings['shortcuts'];
  declare readonly nestedMergeStrategy: ModelSettings['nestedMergeStrategy'];

  declare readonly [KIND]: ModelKind;
  declare readonly [CORE]: ModelCore;

  static get internal_getterWatcher(): GetterWatcher | null {
    return getterWatch.watcher;
  }

  static set internal_getterWatcher(watcher: GetterWatcher | null) {
    getterWatch.watcher = watcher;
  }

  static extend(members: ModelMembers): typeof BaseModel & Inherited {
    const subclass = inherit(this, members);
    setUpClass(subclass, members.List ?? this.List);
    return subclass;
  }

  static create(record: object): BaseModel {
    return this.all.create(record);
  }

  static set(records: ListInput<BaseModel>, options?: ListOptions | true): ModelList<BaseModel> {
    return this.all.set(records, options);
  }

  static get(key: unknown): BaseModel | undefined {
    return this.all.get(key);
  }

  static getSafe(key: unknown): BaseModel {
    return this.all.getSafe(key);
  }

  /** The registered models of the records: one for a record, a list for a list. */
  static map(records: Iterable<object>): ModelList<BaseModel>;
  static map(record: object): BaseModel;
  static map(input: object): unknown {
    const models = this.all.set(input, { clone: true });
    return Symbol.iterator in input ? models : models.first();
  }

  constructor(record?: object, { rev }: { rev?: number } = {}) {
    super();
    const kind = this[KIND];
    const core = createCore();
    defineProperties(this, { [CORE]: { value: core } });
    fillAttributes(this, core, kind, toFields(record), rev);
    core.id = toId(core.attributes[kind.idAttr]);
    if (kind.properties) defineProperties(this, kind.properties);
  }

  /** The lists that hold the model hear last. They are kept apart, as thousands of models have no other listener. */
  override emit(type: string, args?: unknown): unknown {
    const result = super.emit(type, args);
    const core = this[CORE];
    const event = Array.isArray(args) ? args[0] : args;
    if (core.lists.length > 0 && MEMBER_EVENTS.has(type) && event instanceof EmitterEvent) {
      for (const list of core.lists.slice().reverse()) {
        // One that was told before may have taken the model out of another.
        if (core.lists.includes(list)) list.handleEvent(event, this);
      }
    }
    return result;
  }

  /** Without types, the lists of the model no longer hear of it either. */
  override off<A extends readonly unknown[]>(types?: string, listener?: EmitterListener<A>): this {
    if (types === undefined) this[CORE].lists = [];
    return super.off(types, listener);
  }

  /** The type of each path of the record. */
  get scheme(): Record<string, string> {
    return listTypes(this[KIND].defaults);
  }

  /** The classes of the nested models and lists, by path. */
  get nested(): Record<string, ListedClass<ListedModel>> {
    return Object.fromEntries(this[KIND].scheme.nested.map(([path, { Model }]) => [path, Model]));
  }

  get cid(): string {
    return this[CORE].cid;
  }

  /** Null until the record has one. */
  get id(): unknown {
    return this[CORE].id;
  }

  get attributes(): Attributes {
    return this[CORE].attributes;
  }

  /** The changes since the last save. */
  get changed(): Attributes {
    return this[CORE].changed;
  }

  /** The highest revision applied to each path. */
  get revs(): ReadonlyMap<string, number> {
    return this[CORE].revs ?? new Map();
  }

  /** Raised by every `set` that changed something. */
  get __alt__(): number {
    return this[CORE].changeCount;
  }

  get expired(): boolean {
    return this[CORE].isExpired;
  }

  get removed(): boolean {
    return this[CORE].isRemoved;
  }

  get destroyed(): boolean {
    return this[CORE].isDestroyed;
  }

  get(path: string): unknown {
    return readPath(this[CORE].attributes, this[KIND].shortcuts?.get(path) ?? path);
  }

  is(path: string): boolean {
    return Boolean(methodsOf(this).get.call(this, path));
  }

  /** The value that a changed field had before its last change. */
  previous(path: string): unknown {
    return readPath(this[CORE].previous, this[KIND].shortcuts?.get(path) ?? path);
  }

  /** Takes one value or a record of them, merges them in and announces what changed. True stands for silent. */
  set(key: string, value: unknown, options?: SetOptions | true): this;
  set(record: object | null | undefined, options?: SetOptions | true): this;
  set(keyOrRecord: string | object | null | undefined, second?: unknown, third?: SetOptions | true): this {
    const isField = typeof keyOrRecord === 'string';
    const record = isField ? { [keyOrRecord]: second } : toFields(keyOrRecord);
    const given = isField ? third : (second as SetOptions | true | undefined);
    const options = given === true ? { silent: true } : (given ?? {});

    const core = this[CORE];
    const kind = this[KIND];
    const unsaved = options.clean ? {} : core.changed;
    if (kind.idAttr in record) core.id = toId(record[kind.idAttr]);

    const wasChanging = core.isChanging;
    let changes: ChangeList;
    core.isChanging = true;
    try {
      changes = applyRecord(this, core, kind, record, unsaved, options);
    } finally {
      core.isChanging = wasChanging;
    }
    if (core.nestedChanges) mergeNestedChanges(core.nestedChanges, changes, unsaved);
    core.nestedChanges = undefined;
    if (options.resetChanged) core.changed = unsaved;
    if (changes.size > 0) {
      core.changeCount += 1;
      if (!options.silent) emitChanges(this, 'change', changes, unsaved);
    }
    return this;
  }

  /** Adds a whole number, by default 1; an amount that is none changes nothing. */
  increment(key: string, amount?: unknown, options?: SetOptions | true): this {
    const hasAmount = amount !== undefined && typeof amount !== 'object' && typeof amount !== 'boolean';
    const step = hasAmount ? Number.parseInt(String(amount), 10) : 1;
    if (Number.isNaN(step)) return this;
    const { get, set } = methodsOf(this);
    const setOptions = hasAmount ? options : ((amount ?? options) as SetOptions | true | undefined);
    set.call(this, { [key]: Number(get.call(this, key)) + step }, setOptions);
    return this;
  }

  /** A deep plain copy, or the live attributes themselves. */
  toJSON(isRaw = false): unknown {
    return isRaw === true ? this[CORE].attributes : toPlain(this[CORE].attributes);
  }

  isNew(): boolean {
    return this[CORE].id === null;
  }

  /** What a field was changed to, or whether anything is unsaved. */
  hasChanged(key: string): unknown;
  hasChanged(): boolean;
  hasChanged(key?: string): unknown {
    const { changed, id } = this[CORE];
    if (key !== undefined) return changed[key];
    return Object.keys(changed).length > 0 || id === null;
  }

  /** Whether the model already holds everything that the query asks for; classes may look closer. */
  isDataFully(_query?: unknown): boolean {
    return true;
  }

  /** The next search for the model asks the server again. */
  expire(): this {
    this[CORE].isExpired = true;
    return this;
  }

  /** Notes beside the record: the store, one value, or the model after setting some. Null empties the store. */
  meta(): PathAccessor;
  meta(key: string): unknown;
  meta(key: string, value: unknown): this;
  meta(record: object | null): this;
  meta(...args: [key?: string | object | null, value?: unknown]): unknown {
    const core = this[CORE];
    const [key, value] = args;
    if (key === null || !core.meta) core.meta = new PathAccessor();
    if (args.length === 0 || key === undefined) return core.meta;
    if (typeof key === 'string' && args.length === 1) return core.meta.get(key);
    if (typeof key === 'string') core.meta.set(key, value);
    else if (key) core.meta.set(key);
    return this;
  }

  /** Ends the model: its lists drop it, and nobody hears of it any more. */
  destroy(): this {
    const core = this[CORE];
    if (core.isDestroyed) return this;
    core.isDestroyed = true;
    methodsOf(this).trigger.call(this, { type: 'destroy', model: this }, this);
    methodsOf(this).off.call(this);
    for (const unfollow of core.unfollowNested ?? []) unfollow();
    return this;
  }
}

Object.assign(BaseModel.prototype, {
  className: 'Model',
  idAttr: 'id',
  defaults: {},
  required: [],
  getters: false,
  shortcuts: {},
  nestedMergeStrategy: {},
} satisfies ModelSettings);
setUpClass(BaseModel, ModelList);

/** Gives a class its list type, its registry and what follows from its settings. */
export function setUpClass(target: typeof BaseModel, List: ListType): void {
  defineProperties(target, {
    List: getLazyPropertyDescriptor(() => List.extend({ Model: target })),
    all: getLazyPropertyDescriptor(() => {
      const registry = new target.List();
      registry.local = true;
      return registry;
    }),
  });
  defineProperties(target.prototype, { [KIND]: { value: buildModelKind(target.prototype) } });
}

function toFields(record: object | null | undefined): Attributes {
  return (isModel(record) ? record[CORE].attributes : (record ?? {})) as Attributes;
}

/** An empty text is no id: records that have none yet would all become one model. */
function toId(value: unknown): unknown {
  return value === undefined || value === '' ? null : value;
}
