export { useGlobalActionDispatch, useGlobalActionSubscribe } from './global-action-hooks';
export {
  useChangeGlobalStateSelector,
  useGlobalState,
  useGlobalStateSelector,
} from './global-state-hooks';
export { useModelFactory } from './model-hooks';
export { useInitRef } from './use-init-ref';
export { useLatestCallback, /** @public */ useLatestCallback as useSyncFunc } from './use-latest-callback';
export { useLatestRef, /** @public */ useLatestRef as useSyncRef } from './use-latest-ref';
export { useMemoArg } from './use-memo-arg';
export { useSingleRun } from './use-single-run';
