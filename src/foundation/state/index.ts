export { defineActionsOf } from './define-actions';
export { createGlobalAction } from './global-action';
export { createGlobalState } from './global-state';
export { createGlobalStateSelector } from './global-state-selector';
export { createModelSource } from './model-source';
export {
  createSubject,
  type Listener,
  type Subscribable,
  type Unsubscribe,
} from './subject';
/** @public */
export { types } from './types';
