import { Observable } from '@apollo/client/core';
import { isSendingInTurn } from '@/foundation/async';
import { hasWork } from '@/navigation';
import { notifyState } from '@/ui/state';

let runningChanges = 0;

/** To be followed in place of a change that goes to the server. */
export function countChange<Result>(change: Observable<Result>): Observable<Result> {
  return new Observable((observer) => {
    runningChanges += 1;
    const sending = change.subscribe(observer);
    return () => {
      runningChanges -= 1;
      sending.unsubscribe();
    };
  });
}

/**
 * Whoever leaves the page now takes along what somebody has written: it stands in a form, or that one has been left and
 * its change is on its way, or has failed and only the retry button of a toast still has it.
 */
export function holdsText(): boolean {
  const { messages, actionQueue } = notifyState.get();
  const waiting = actionQueue.flatMap((action) => (action.type === 'add' ? action.payload.data : []));
  const isHeldByToast = [...messages, ...waiting].some(
    ({ data }) => data.autohide === false && !data.holdsNothing,
  );
  return hasWork() || isSendingInTurn() || runningChanges > 0 || isHeldByToast;
}
