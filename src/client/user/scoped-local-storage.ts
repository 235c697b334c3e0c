import { LocalStorageWrapper } from '@/foundation/web-storage';
import { getEmailScopedKey } from './current-user-email';

/** Local storage in which each user of the device has keys of their own. */
export const scopedLocalStorage = new LocalStorageWrapper({
  keyPattern: (key) => getEmailScopedKey(key, true),
});
