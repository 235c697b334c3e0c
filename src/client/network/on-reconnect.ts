import type { Unsubscribe } from '@/foundation/state';
import { networkStatus } from './network-status';

const RETRY_MS = 30_000;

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

/** Calls then, and from time to time: the network may be well, and the server have been in trouble. */
export function onRetryTime(listener: () => void): Unsubscribe {
  const ignoreReconnects = onReconnect(listener);
  const timer = setInterval(() => {
    if (networkStatus.isOnline() && !document.hidden) listener();
  }, RETRY_MS);
  return () => {
    clearInterval(timer);
    ignoreReconnects();
  };
}
