import { differs } from '../comparison/differs';
import {
  type Attributes,
  type ChangeList,
  isModel,
  type ListedModel,
  type ModelCore,
  type SetOptions,
} from '../model-core';
import type { ModelKind } from '../model-kind';
import { hasOwn } from '../objects/has-own';
import { isHeld, openTransactions } from '../transactions/transaction-holds';
import { fillRequired } from './fill-required';
import { PathAccessor } from './path-accessor';
import { readKeys } from './read-path';

/** One running `set` of a model. */
interface Application {
  model: ListedModel;
  core: ModelCore;
  kind: ModelKind;
  rev: number | undefined;
  changes: ChangeList;
  /** Where new values are noted beside the attributes. */
  unsaved: Attributes;
}

/** Puts the values of a record into the attributes and notes the paths that changed. */
export function applyRecord(
  model: ListedModel,
  core: ModelCore,
  kind: ModelKind,
  record: Attributes,
  unsaved: Attributes,
  options: SetOptions,
): ChangeList {
  const changes: ChangeList = options.changes ?? new Map();
  const application: Application = { model, core, kind, rev: options.rev, changes, unsaved };
  const source = options.sync && kind.required.length > 0 ? fillRequired(record, kind) : record;

  const { attributes } = core;
  for (const key of Object.keys(source)) {
    const value = kind.valueValidator ? kind.valueValidator(source[key], key, source, model) : source[key];
    const name = kind.shortcuts?.get(key) ?? key;
    // Updaters often give a copy of the whole record, with nearly everything in it unchanged.
    if (value === attributes[name] && options.rev === undefined) continue;
    applyField(application, name, value);
  }
  return changes;
}

function applyField(application: Application, key: string, value: unknown): void {
  const { core, kind, unsaved } = application;
  const isPath = key.includes('.') && !hasOwn(core.attributes, key);
  if (isPath || key === '__proto__' || kind.scheme.containers.has(key)) {
    applyAt(application, isPath ? key.split('.') : [key], value);
    return;
  }
  // Nearly every value is that of a plain field: no path to walk.
  const current = core.attributes[key];
  if (accepts(application, key, current, value)) {
    store(application, core.attributes, core.previous, unsaved, key, key, current, value);
  }
}

function applyAt(application: Application, keys: readonly string[], value: unknown): void {
  // Such a path would lead to what all objects share.
  if (keys.includes('__proto__')) return;

  const { core, kind, rev } = application;
  const path = keys.join('.');
  const container = kind.scheme.containers.get(path);
  const current = readKeys(core.attributes, keys);
  if (container?.kind === 'set') {
    if (typeof value !== 'object' || value === null || value === current) return;
    for (const [key, entry] of Object.entries(value)) applyAt(application, [...keys, key], entry);
    return;
  }
  if (container) {
    passOn(current, value, { reset: true, ...kind.nestedMergeStrategy[path], rev });
    return;
  }
  const owner = findOwner(core.attributes, keys);
  if (owner) {
    if (differs(current, value)) passOn(owner.target, { [owner.path]: value }, { reset: true, rev });
    return;
  }
  if (accepts(application, path, current, value)) {
    storeAt(application, keys, path, current, value);
  }
}

/** Whether the value is new, and not held off by a later revision or a transaction. */
function accepts({ core, rev }: Application, path: string, current: unknown, value: unknown): boolean {
  const isNew = differs(current, value);
  if (rev === undefined) return isNew;

  core.revs ??= new Map();
  const isLater = rev > (core.revs.get(path) ?? Number.NEGATIVE_INFINITY);
  const isApplicable = isLater || !core.revs.has(path);
  if (isNew && isApplicable && isHeld(core.cid, path)) {
    holdBack(core, path, value, rev);
    return false;
  }
  if (isLater) core.revs.set(path, rev);
  return isNew && isApplicable;
}

/** The newest server value waits until no transaction holds the attribute. */
function holdBack(core: ModelCore, path: string, value: unknown, rev: number): void {
  core.shadows ??= new Map();
  const shadow = core.shadows.get(path);
  if (!shadow || shadow.rev < rev) core.shadows.set(path, { value, rev });
}

/** Stores the value where its path leads, opening the records on the way. */
function storeAt(
  application: Application,
  keys: readonly string[],
  path: string,
  current: unknown,
  value: unknown,
): void {
  const { core, changes } = application;
  let { attributes, previous } = core;
  let { unsaved } = application;
  let stepPath = '';
  for (const key of keys.slice(0, -1)) {
    attributes = openStep(attributes, key);
    previous = openStep(previous, key);
    unsaved = openStep(unsaved, key);
    stepPath = stepPath === '' ? key : `${stepPath}.${key}`;
    if (!changes.has(stepPath)) changes.set(stepPath, attributes);
  }
  store(application, attributes, previous, unsaved, keys[keys.length - 1] ?? '', path, current, value);
}

function store(
  { model, changes }: Application,
  attributes: Attributes,
  previous: Attributes,
  unsaved: Attributes,
  key: string,
  path: string,
  current: unknown,
  value: unknown,
): void {
  previous[key] = current;
  attributes[key] = value;
  unsaved[key] = value;
  changes.set(path, value);
  openTransactions[openTransactions.length - 1]?.touch(model, path, current);
}

function openStep(record: Attributes, key: string): Attributes {
  const step = record[key];
  if (typeof step === 'object' && step !== null) return step as Attributes;
  const opened: Attributes = {};
  record[key] = opened;
  return opened;
}

/** The first model or accessor on the way to a value: it takes the rest of the path itself. */
function findOwner(
  attributes: Attributes,
  keys: readonly string[],
): { target: Settable; path: string } | undefined {
  let step: unknown = attributes;
  for (let index = 1; index < keys.length; index++) {
    step = Reflect.get(step as object, keys[index - 1] ?? '');
    if (typeof step !== 'object' || step === null) return undefined;
    if (isModel(step) || step instanceof PathAccessor) {
      return { target: step as Settable, path: keys.slice(index).join('.') };
    }
  }
  return undefined;
}

interface Settable {
  set(record: unknown, options?: SetOptions): unknown;
}

/** Lets a nested model or list take a value through its class's own `set`. */
function passOn(target: unknown, value: unknown, options: SetOptions): void {
  const { set }: Settable = Object.getPrototypeOf(target);
  set.call(target, value, options);
}
