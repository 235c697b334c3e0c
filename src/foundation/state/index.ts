export { anyOf } from './any-of';
export {
  type ActionContext,
  type ActionHandler,
  type ActionOptions,
  createGlobalAction,
  type FulfilledRecord,
  type GlobalAction,
  type GlobalActionCreator,
  type GlobalActionRecord,
  type PendingRecord,
  type RejectedRecord,
} from './global-action';
export { createGlobalState, type GlobalState, type StateUpdate, type StateUpdater } from './global-state';
export {
  createGlobalStateSelector,
  type GlobalStateSelector,
  type WatchableState,
} from './global-state-selector';
export { createModelSource, invalidateModelSource, type ModelSourceDescriptor } from './model-source';
export {
  createSubject,
  type Listener,
  type SourceHandler,
  Subject,
  type Subscribable,
  type Unsubscribe,
} from './subject';
export { types } from './types';
