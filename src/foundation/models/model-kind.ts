import { buildScheme, type Scheme } from './attributes/scheme';
import {
  type Attributes,
  CORE,
  getterWatch,
  type ListedModel,
  methodsOf,
  type SetOptions,
  type WithCore,
} from './model-core';
import { hasOwn } from './objects/has-own';

/** True for one property per field of the defaults, or property names with what they read. */
type Getters = boolean | Record<string, string | ((this: ListedModel) => unknown) | undefined>;

type ValueValidator = (value: unknown, key: string, record: object, model: WithCore) => unknown;

/** The settings of a model class: members given to `extend`. */
export interface ModelSettings {
  className: string;
  idAttr: string;
  defaults: Attributes;
  /** Paths that a sync `set` fills from the defaults. */
  required: readonly string[];
  getters: Getters;
  /** Its result replaces each incoming value. */
  valueValidator?: ValueValidator;
  /** Alias to attribute. */
  shortcuts: Readonly<Record<string, string>>;
  /** Options with which a nested path takes its values. */
  nestedMergeStrategy: Readonly<Record<string, SetOptions>>;
}

/** The settings of a class with what follows from them, worked out once. */
export interface ModelKind extends Omit<ModelSettings, 'shortcuts'> {
  shortcuts: ReadonlyMap<string, string> | null;
  scheme: Scheme;
  /** Fields whose default is copied for each model. */
  copiedDefaults: readonly string[];
  properties: PropertyDescriptorMap | null;
}

export const KIND: unique symbol = Symbol('model kind');

export function buildModelKind(prototype: ModelSettings): ModelKind {
  const { className, idAttr, defaults, required, getters, valueValidator, shortcuts, nestedMergeStrategy } =
    prototype;
  const scheme = buildScheme(defaults);
  return {
    className,
    idAttr,
    defaults,
    required,
    getters,
    valueValidator,
    shortcuts: Object.keys(shortcuts).length > 0 ? new Map(Object.entries(shortcuts)) : null,
    nestedMergeStrategy,
    scheme,
    copiedDefaults: Object.keys(defaults).filter(
      (key) => typeof defaults[key] === 'object' && defaults[key] !== null,
    ),
    properties: getters === false ? null : buildProperties(prototype),
  };
}

/** What every model tells of its class beside the settings. */
const RESERVED_NAMES = ['scheme', 'nested'];

/** The properties through which a model reads like a plain record. */
function buildProperties(prototype: ModelSettings): PropertyDescriptorMap {
  const { defaults, getters } = prototype;
  const sources = typeof getters === 'object' ? getters : {};
  const properties: PropertyDescriptorMap = {};
  for (const name of Object.keys(getters === true ? defaults : sources)) {
    if (hasOwn(prototype, name) || RESERVED_NAMES.includes(name)) {
      throw new Error(`Unable to create a getter \`${name}\`, this key is already in use`);
    }
    const read = toReader(prototype, name, sources[name]);
    properties[name] = {
      enumerable: true,
      get(this: ListedModel) {
        const value = read(this);
        if (getterWatch.watcher !== null) getterWatch.watcher(this, name, value);
        return value;
      },
    };
  }
  return properties;
}

function toReader(
  prototype: ModelSettings,
  name: string,
  source: string | ((this: ListedModel) => unknown) | undefined,
): (model: ListedModel) => unknown {
  if (typeof source === 'function') return (model) => source.call(model);
  const method: unknown = source === undefined ? undefined : Reflect.get(prototype, source);
  if (typeof method === 'function') return (model) => method.call(model);
  // By far the most reads are of a plain field: no path to walk.
  if (source === undefined && hasOwn(prototype.defaults, name))
    return (model) => model[CORE].attributes[name];
  return (model) => methodsOf(model).get.call(model, source ?? name);
}
