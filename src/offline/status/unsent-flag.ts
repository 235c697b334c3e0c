import { scopedLocalStorage } from '@/client/user';

const UNSENT_CHANGES_KEY = 'offline-unsent-changes';

/** Whether the queue may hold changes, for whoever cannot wait for the database. */
export const unsentFlag = {
  get: () => scopedLocalStorage.getAsJSON(UNSENT_CHANGES_KEY) === true,
  set: (value: boolean) => scopedLocalStorage.setAsJSON(UNSENT_CHANGES_KEY, value),
};
