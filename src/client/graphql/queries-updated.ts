import type { Operation } from '@apollo/client/core';
import { createSubject, type Unsubscribe } from '@/foundation/state';

/** The server has answered an operation that the offline layer had answered before. */
interface OnlineAnswerReason {
  type: 'online-resp';
  /** The operation's name. */
  action: string;
  operation: Operation;
  /** With the state "error", `data` is the error. */
  response: { state: string; data?: unknown };
}

interface QueriesUpdate {
  reason: OnlineAnswerReason;
}

const updates = /* @__PURE__ */ createSubject<QueriesUpdate>();

/** For the offline layer, which screens must not load in order to listen to it. */
export function reportQueriesUpdated(update: QueriesUpdate): void {
  updates.dispatch(update);
}

/** Calls back once, for the first such answer to one of the operations that passes the test. */
export function onQueriesUpdated(
  operationNames: readonly string[],
  callback: (update: QueriesUpdate) => void,
  isAwaited: (operation: Operation) => boolean = () => true,
): Unsubscribe {
  const unsubscribe = updates.subscribe((update) => {
    const { action, operation } = update.reason;
    if (!operationNames.includes(action) || !isAwaited(operation)) return;
    unsubscribe();
    callback(update);
  });
  return unsubscribe;
}
