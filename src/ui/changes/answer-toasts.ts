import { createSubject } from '@/foundation/state';
import { notifyStack } from '@/ui/toasts';

/** The toasts that tell of an answer to an invitation or ask for another, by the event's uid. One may ask for several. */
const toasts = new Map<string, number>();

/** The uids of events of which nothing that was to be told of an answer holds any longer. */
export const answerNews = createSubject<string>();

/** The person answers, or the event is gone: what the toast says does not hold any longer. */
export function endAnswerToast(uid: string): void {
  const toast = toasts.get(uid);
  toasts.delete(uid);
  answerNews.dispatch(uid);
  if (toast !== undefined && ![...toasts.values()].includes(toast)) notifyStack.removeNotify(toast);
}

/** The newest word on an event is the one that holds. */
export function noteAnswerToast(uids: readonly string[], toast: number): void {
  // Of a series, several answers may be asked for at once.
  for (const uid of new Set(uids)) {
    endAnswerToast(uid);
    toasts.set(uid, toast);
  }
}
