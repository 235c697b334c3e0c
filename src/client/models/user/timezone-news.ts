import { scopedLocalStorage } from '@/client/user';
import { listen } from '@/foundation/functions';

const KEY = 'timezone-changed';
const BARE_KEY = { keyPattern: false } as const;

/** For the other web views: the form of a new event may be open in one. */
export const noteTimezoneChange = (): void => scopedLocalStorage.setAsJSON(KEY, Date.now(), BARE_KEY);

export const onTimezoneChange = (hear: () => void): (() => void) =>
  listen(window, 'storage', ({ key }) => {
    if (key === KEY) hear();
  });
