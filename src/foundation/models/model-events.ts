import { writePath } from './attributes/path-accessor';
import { EmitterEvent } from './events/emitter-event';
import { ModelList } from './lists/list';
import {
  type Attributes,
  type ChangeList,
  CORE,
  type ListedModel,
  methodsOf,
  type NestedChange,
} from './model-core';

/** Announces each changed path, the last one first, and then the change as a whole. */
export function emitChanges(
  model: ListedModel,
  type: string,
  changes: ChangeList,
  allChanged: Attributes,
): void {
  const { emit } = methodsOf(model);
  const event = new EmitterEvent({ type, target: model, changes, allChanged });
  for (const [path, value] of Array.from(changes).reverse()) {
    event.attr = path;
    event.type = `${type}:${path}`;
    event.changed = value;
    emit.call(model, event.type, [event, model]);
  }
  delete event.attr;
  event.type = type;
  event.changed = allChanged;
  emit.call(model, type, [event, model]);
}

/** Passes on what a nested model or list at a path has to tell. */
export function relayNestedEvent(model: ListedModel, path: string, event: EmitterEvent): void {
  const core = model[CORE];
  const type = event.type === 'update' ? 'change' : event.type;
  if ((type === 'add' || type === 'remove') && event.list instanceof ModelList) {
    const relayed = new EmitterEvent({
      type: `${type}:${path}`,
      attr: path,
      list: event.list,
      target: event.target,
    });
    methodsOf(model).emit.call(model, relayed.type, [relayed, model]);
    return;
  }
  const change: NestedChange = {
    path,
    value: event.changed ?? event.target,
    changes: event.changes instanceof Map ? event.changes : undefined,
  };
  // The model's own `set` announces it together with the rest.
  if (type === 'change' && core.isChanging) {
    core.nestedChanges ??= [];
    core.nestedChanges.push(change);
    return;
  }
  const changes: ChangeList = new Map();
  const allChanged: Attributes = {};
  mergeNestedChanges([change], changes, allChanged);
  emitChanges(model, type, changes, allChanged);
}

/** Adds what nested models and lists reported to the changes of the model that holds them. */
export function mergeNestedChanges(
  nestedChanges: readonly NestedChange[],
  changes: ChangeList,
  unsaved: Attributes,
): void {
  for (const { path, value, changes: inner } of [...nestedChanges].reverse()) {
    changes.set(path, inner ?? value);
    writePath(unsaved, path.split('.'), value);
    for (const [innerPath, innerValue] of inner ?? []) changes.set(`${path}.${innerPath}`, innerValue);
  }
}
