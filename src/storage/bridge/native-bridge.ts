import { isStorageSupports, Storage, StorageEvent } from './bridge-storage';
import { legacyInitialize } from './legacy-path';
import {
  allowSending,
  permitSending,
  send,
  subscribe,
  supports,
  supportsMethods,
  unsubscribe,
} from './transport';

/** The transport as one object, for those who get it handed in. */
export const nativeBridge = {
  Storage,
  StorageEvent,
  isStorageSupports,
  legacyInitialize,
  send,
  subscribe,
  unsubscribe,
  supports,
  supportsMethods,
  allowSending,
  permitSending,
};
