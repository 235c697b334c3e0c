export { AbortCtrl } from './abort-ctrl';
export type { EmitterListener } from './emitter';
export { Emitter, getListeners } from './emitter';
export { EmitterEvent, type EventSource } from './emitter-event';
export { type Inherited, inherit } from './inherit';
export { type ListInput, type ListOptions, ModelList, type SortOptions } from './list';
export { isLooselyEqual } from './loosely-equal';
export { BaseModel, type ModelMembers } from './model';
export type { ChangeList, GetterWatcher, SetOptions } from './model-core';
export {
  type DescribeModelOptions,
  describeModel,
  isModelFactory,
  ModelFactory,
  type ModelRecord,
  type ModelUpdate,
  type ModelUpdater,
  ref,
  updateModel,
} from './model-factory';
export { ModelArrayRef, ModelRef, type ModelRefOptions } from './model-ref';
export { PathAccessor } from './path-accessor';
export { isPlainObject } from './plain-object';
export {
  defineProperties,
  defineProperty,
  getHiddenPropertyDescriptor,
  getLazyPropertyDescriptor,
  lazyValue,
} from './property-descriptors';
export { RevisionTransaction, type Transaction, type TransactionOptions } from './revision-transaction';
export { urlToAbsolute } from './url-to-absolute';
export { type Pattern, type Predicate, where } from './where';
