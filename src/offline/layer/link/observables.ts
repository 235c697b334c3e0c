import { type FetchResult, Observable, type ObservableSubscription } from '@apollo/client/core';
import { AbortedByController, isNetworkError, markNetworkError } from '@/foundation/errors';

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

/** Fails as for lack of a network when the signal says that nobody waits for the answer any longer. */
export function giveUpOnAbort(road: Observable<FetchResult>, signal: AbortSignal): Observable<FetchResult> {
  return new Observable((observer) => {
    const giveUp = () => observer.error(markNetworkError(new AbortedByController(), true));
    if (signal.aborted) return giveUp();
    signal.addEventListener('abort', giveUp);
    const subscription = road.subscribe(observer);
    return () => {
      signal.removeEventListener('abort', giveUp);
      subscription.unsubscribe();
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
