import { createSubject, type Unsubscribe } from '@/foundation/state';
import { networkStatus } from './network-status';

const RETRY_MS = 30_000;

const wishes = createSubject<void>();

/** For a tap: people know first that the hotel's login is done. Whatever has failed is asked for again. */
export const retryNow = (): void => wishes.dispatch();

/** Calls when what has failed may get through again. */
export function onReconnect(listener: () => void): Unsubscribe {
  let isListening = false;
  const unsubscribe = networkStatus.on((isOnline) => {
    if (isOnline && isListening) listener();
  });
  // Not for the present state, which is told first.
  isListening = true;
  return unsubscribe;
}

/** Calls then, at such a tap, and from time to time: the network may be well, and the server have been in trouble. */
export function onRetryTime(listener: () => void): Unsubscribe {
  const ignoreReconnects = onReconnect(listener);
  const ignoreWishes = wishes.subscribe(listener);
  const timer = setInterval(() => {
    if (networkStatus.isOnline() && !document.hidden) listener();
  }, RETRY_MS);
  return () => {
    clearInterval(timer);
    ignoreWishes();
    ignoreReconnects();
  };
}
