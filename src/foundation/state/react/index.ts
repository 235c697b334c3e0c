export {
  type ActionListener,
  type DispatchStatus,
  useGlobalAction,
  useGlobalActionDispatch,
  useGlobalActionSubscribe,
} from './global-action-hooks';
export {
  createHooksGlobalStateSelector,
  useChangeGlobalStateSelector,
  useGlobalState,
  useGlobalStateSelector,
  type ValueChange,
} from './global-state-hooks';
export {
  internal_createUpdateModelMethods,
  type ModelSelectorOptions,
  type SelectionChange,
  useChangeModelSelector,
  useModelFactory,
  useModelMethods,
  useModelSelector,
} from './model-hooks';
export { modelsObserver } from './models-observer';
export { useInitRef } from './use-init-ref';
export { useLatestCallback, useLatestCallback as useSyncFunc } from './use-latest-callback';
export { useLatestRef, useLatestRef as useSyncRef } from './use-latest-ref';
export { useMemoArg } from './use-memo-arg';
