import type { Unsubscribe } from '@/foundation/state';
import { networkStatus } from './network-status';

/** Calls when what has failed may get through again. The browser often knows it long before the next probe. */
export function onReconnect(listener: () => void): Unsubscribe {
  let wasOnline = true;
  const unsubscribe = networkStatus.on((isOnline) => {
    if (isOnline && !wasOnline) listener();
    wasOnline = isOnline;
  });
  window.addEventListener('online', listener);
  return () => {
    unsubscribe();
    window.removeEventListener('online', listener);
  };
}
