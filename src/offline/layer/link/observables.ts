import { type FetchResult, Observable } from '@apollo/client/core';
import { AbortedByController, markNetworkError } from '@/foundation/errors';

/**
 * Links talk in observables, each with one answer; the work between them is easier told with promises. The work's signal
 * is aborted once its answer is given, or nobody wants it any longer.
 */
export function respond(work: (end: AbortSignal) => Promise<FetchResult>): Observable<FetchResult> {
  return new Observable((observer) => {
    const end = new AbortController();
    work(end.signal).then(
      (result) => {
        if (observer.closed) return;
        observer.next(result);
        observer.complete();
      },
      (error: unknown) => {
        if (!observer.closed) observer.error(error);
      },
    );
    return () => end.abort();
  });
}

/** The answer of the links behind. On the signal the request ends, and fails as for lack of a network. */
export function ask(answer: Observable<FetchResult>, signal: AbortSignal): Promise<FetchResult> {
  return new Promise((resolve, reject) => {
    const giveUp = () => reject(markNetworkError(new AbortedByController(), true));
    if (signal.aborted) return giveUp();
    const subscription = answer.subscribe(resolve, reject, () => reject(new Error('No answer came')));
    signal.addEventListener('abort', () => {
      subscription.unsubscribe();
      giveUp();
    });
  });
}
