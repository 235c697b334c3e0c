export { canReload } from './can-reload';
export {
  type CoreKeeperApiOptions,
  coreKeeperAPI,
  coreKeeperAppReady,
  getCoreKeeper,
} from './core-keeper';
export {
  type CoreLogger,
  type CoreLoggerRule,
  coreLoggerDispatchAPIError,
  coreLoggerDispatchError,
  coreLoggerDispatchIgnoredError,
  coreLoggerDispatchKnownError,
  coreLoggerDispatchRenderError,
  coreLoggerDispatchSelfError,
  getCoreLogger,
} from './core-logger';
export { getGlobalVexorSync, type VexorClient, type VexorParams } from './global-vexor';
export { isDocumentContext } from './is-document-context';
export { isInIframe } from './is-in-iframe';
export { isLegacy } from './is-legacy';
export { KEPT_SETTINGS } from './kept-settings';
export { pageConsole } from './page-console';
export { getPageGlobal } from './page-global';
export { createStyleElement } from './page-nonce';
export { getRequirePaths } from './require-paths';
export { getSsrData } from './ssr-data';
export { getTracerModules } from './tracer-modules';
export { userKeeper } from './user-keeper';
