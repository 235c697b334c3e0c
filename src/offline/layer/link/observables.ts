import { type FetchResult, Observable, type ObservableSubscription } from '@apollo/client/core';
import { AbortedByController, isNetworkError, markNetworkError } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import type { OfflineContext } from '../offline-platform';

/** Goes the way that the promise names, once it does. `onEnd` hears of every end, a cancellation too. */
export function deferRoad(
  choose: () => Promise<Observable<FetchResult> | FetchResult>,
  onEnd?: () => void,
): Observable<FetchResult> {
  return new Observable((observer) => {
    let subscription: ObservableSubscription | undefined;
    choose().then(
      (road) => {
        if (observer.closed) return;
        subscription = (road instanceof Observable ? road : Observable.of(road)).subscribe(observer);
      },
      (error: unknown) => {
        if (!observer.closed) observer.error(error);
      },
    );
    return () => {
      subscription?.unsubscribe();
      onEnd?.();
    };
  });
}

/**
 * Fails as for lack of a network once that is known to be gone, since a connection can die without a word, or when the
 * time is over.
 */
export function giveUpWaiting(
  road: Observable<FetchResult>,
  { clock, networkStatus }: Pick<OfflineContext, 'clock' | 'networkStatus'>,
  limitMs?: number,
): Observable<FetchResult> {
  return new Observable((observer) => {
    const giveUp = () => observer.error(markNetworkError(new AbortedByController(), true));
    const stopTimer = limitMs === undefined ? noop : clock.after(limitMs, giveUp);
    const stopWatching = networkStatus.onReal((isOnline) => {
      if (!isOnline) giveUp();
    });
    const subscription = observer.closed ? undefined : road.subscribe(observer);
    return () => {
      stopTimer();
      stopWatching();
      subscription?.unsubscribe();
    };
  });
}

/** Takes the other road when the first one fails for lack of a network, or in another way that `isRecoverable` knows. */
export function recoverFromNetworkError(
  road: Observable<FetchResult>,
  getOtherRoad: (error: unknown) => Observable<FetchResult>,
  isRecoverable = isNetworkError,
): Observable<FetchResult> {
  return new Observable((observer) => {
    let relay: ObservableSubscription | undefined;
    const subscription = road.subscribe({
      next: (result) => observer.next(result),
      complete: () => observer.complete(),
      error: (error: unknown) => {
        if (isRecoverable(error)) relay = getOtherRoad(error).subscribe(observer);
        else observer.error(error);
      },
    });
    return () => {
      relay?.unsubscribe();
      subscription.unsubscribe();
    };
  });
}
