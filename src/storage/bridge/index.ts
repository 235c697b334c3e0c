export type { BridgeEvent, BridgeListener } from './bridge-event';
export {
  ATTACHES_BRIDGE_EVENTS,
  BRIDGE_IN_EVENTS,
  BRIDGE_OUT_EVENTS,
  type BridgeInEvent,
} from './bridge-events';
export { isStorageSupports, Storage, StorageEvent, type StorageOptions } from './bridge-storage';
export { EventEmitter } from './event-emitter';
export type { HostBridge } from './host-bridge';
export { type BridgeEnvironment, MailCoreBridge, type Subscription, sendBridgeLog } from './mail-core-bridge';
export { type NativeBridge, nativeBridge } from './native-bridge';
