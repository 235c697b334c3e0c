export { type BridgeListener, readBridgeEvent } from './bridge-event';
export {
  ATTACHES_BRIDGE_EVENTS,
  BRIDGE_IN_EVENTS,
  BRIDGE_OUT_EVENTS,
} from './bridge-events';
export { isStorageSupports, Storage, StorageEvent } from './bridge-storage';
export { MailCoreBridge, sendBridgeLog } from './mail-core-bridge';
export {
  BraldenSuperappAction,
  braldenSuperappBridge,
  ZuntalBridgeAction,
  ZuntalPlatformAction,
  zuntalBridge,
} from './messenger/zuntal-bridge';
export { ZuntalBridgeService } from './messenger/zuntal-bridge-service';
export { nativeBridge } from './native-bridge';
export type { RequestHandlers } from './native-requests';
