/*
 * Builds the starting attributes in layers: a shallow copy of the defaults, deep copies of the
 * defaults listed for it, the record's values on top, and last the nested models and lists. The
 * order matters, because nested containers are built from whatever value the earlier layers left
 * at their path. Revisions are noted by path in core.revs along the way.
 */
import { listenTo } from '../events/emitter';
import type { EmitterEvent } from '../events/emitter-event';
import type { Attributes, ListedModel, ModelCore } from '../model-core';
import { relayNestedEvent } from '../model-events';
import type { ModelKind } from '../model-kind';
import { copyDefault } from './copy-default';
import type { NestedContainer } from './scheme';

const MODEL_EVENTS = ['change', 'add', 'remove', 'destroy', 'reset'];
const LIST_EVENTS = ['update', 'add', 'remove', 'destroy', 'reset'];

/** Gives a new model its values: those of the record, and the defaults of the other fields. */
export function fillAttributes(
  model: ListedModel,
  core: ModelCore,
  kind: ModelKind,
  record: Attributes,
  rev: number | undefined,
): void {
  // One copy of all defaults is far quicker than adding key by key.
  core.attributes = { ...kind.defaults };
  for (const key of kind.copiedDefaults) {
    // A 'set' default is copied even when the record has the key, since fillValue writes into it
    // in place and would otherwise change kind.defaults. With the default { from: 1, to: 2 }, a
    // record's { from: 5 } gives { from: 5, to: 2 }.
    if (!(key in record) || kind.scheme.containers.get(key)?.kind === 'set') {
      core.attributes[key] = copyDefault(kind.defaults[key]);
    }
  }
  for (const key of Object.keys(record)) {
    const value = kind.valueValidator ? kind.valueValidator(record[key], key, record, model) : record[key];
    fillValue(core, kind, core.attributes, key, key, value, rev);
  }
  for (const [path, container] of kind.scheme.nested) activateNested(model, core, path, container, rev);
}

function fillValue(
  core: ModelCore,
  kind: ModelKind,
  holder: Attributes,
  key: string,
  path: string,
  value: unknown,
  rev: number | undefined,
): void {
  if (key === '__proto__') return;
  if (kind.scheme.containers.get(path)?.kind === 'set') {
    // Null or a primitive cannot be merged, so the defaults of this record stay.
    if (typeof value !== 'object' || value === null) return;
    for (const [innerKey, innerValue] of Object.entries(value)) {
      fillValue(core, kind, holder[key] as Attributes, innerKey, `${path}.${innerKey}`, innerValue, rev);
    }
    return;
  }
  holder[key] = value;
  if (rev !== undefined) {
    core.revs ??= new Map();
    core.revs.set(path, rev);
  }
}

/** Turns the plain value of a nested field into its registered model, or into a list, and follows it. */
function activateNested(
  model: ListedModel,
  core: ModelCore,
  path: string,
  container: NestedContainer,
  rev: number | undefined,
): void {
  // For "a.b" the holder is attributes.a; it is an object, because nested paths lead only through
  // 'set' records, which fillValue never replaces.
  const keys = path.split('.');
  const lastKey = keys.pop() ?? '';
  const holder = keys.reduce((step, key) => step[key] as Attributes, core.attributes);
  const nested =
    container.kind === 'model'
      ? toRegistered(container, holder[lastKey], rev)
      : new container.List(holder[lastKey] as object, false, { rev });
  holder[lastKey] = nested;

  const listener = { handleEvent: (event: EmitterEvent) => relayNestedEvent(model, path, event) };
  const types = container.kind === 'model' ? MODEL_EVENTS : LIST_EVENTS;
  core.unfollowNested ??= [];
  core.unfollowNested.push(listenTo(nested, types, listener));
}

function toRegistered({ Model }: NestedContainer, value: unknown, rev: number | undefined): ListedModel {
  // Anything but an object becomes an empty record, so the model is still created.
  const record = typeof value === 'object' && value !== null ? value : {};
  return Model.all.set([record], { clone: true, rev })[0] as ListedModel;
}
