import { scopedLocalStorage } from '@/client/user';
import { FOUNDATION_USE_BRIDGE_DB } from '@/config/constants';

function createFlag(key: string) {
  return {
    get: () => scopedLocalStorage.getAsJSON(key) === true,
    set: (value: boolean) => scopedLocalStorage.setAsJSON(key, value),
  };
}

const ofBrowser = createFlag('offline-unsent-changes');
const ofNative = createFlag('offline-unsent-native-changes');
const isInBrowser = FOUNDATION_USE_BRIDGE_DB === 'idb';

/** Whether the queue may hold changes, for whoever cannot wait for the database. */
export const unsentFlag = isInBrowser ? ofBrowser : ofNative;
/** The same of the database that the calendar does not use, or no longer. */
export const leftUnsentFlag = isInBrowser ? ofNative : ofBrowser;
