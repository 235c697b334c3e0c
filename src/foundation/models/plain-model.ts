import { fillAttributes } from './attributes/model-attributes';
import { BASE_SETTINGS, BaseModel } from './model';
import { type Attributes, CORE, createCore } from './model-core';
import { buildModelKind, KIND } from './model-kind';
import { defineProperties } from './objects/property-descriptors';

/**
 * A single model without a class of its own, whose values are fields of the object itself. Making and reading it costs
 * hardly more than a plain record; in return its reads cannot be watched.
 */
export function createPlainModel<T extends object>(className: string, defaults: T): BaseModel & Readonly<T> {
  // What the model keeps for itself lies above the record: with nothing but its fields, it is copied fastest.
  const prototype = Object.create(BaseModel.prototype) as BaseModel;
  const model = { __proto__: prototype, ...defaults } as unknown as BaseModel & Attributes;
  const kind = buildModelKind({
    ...BASE_SETTINGS,
    className,
    idAttr: 'undefined_idKey',
    defaults: defaults as Attributes,
  });
  const core = createCore(model);
  defineProperties(prototype, { [KIND]: { value: kind }, [CORE]: { value: core } });
  fillAttributes(model, core, kind, {}, undefined);
  for (const key of kind.copiedDefaults) model[key] = core.attributes[key];
  return model as unknown as BaseModel & Readonly<T>;
}
