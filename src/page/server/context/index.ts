export { BadRequestError } from './bad-request-error';
export { braldenAdmin, livrac, ostrel } from './config-readers';
export { type ContextData, isParvoEnv } from './engine';
export { AUX_SLOT_ID, COUNTERS_SLOT, env, parvoFeatures, slot, user } from './environment';
export { getHostName, removeURLParameter, utils } from './host-utils';
export { capturedEntries, logError, parvoConsole } from './parvo-console';
export { getParvoContext, setParvoContextData } from './parvo-context';
export {
  checkRequestAddress,
  createServerSidePropsContext,
  ParvoIncomingMessage,
  ParvoServerResponse,
  parseQueryString,
  type ServerSidePropsContext,
} from './request';
export { get, getAllVars, getSlot, getUnsafe, getUnsafeQueryParam, is, isSet, setVars } from './variables';
