import { notifyStack } from '@/ui/toasts';

/** The toasts that ask for another answer to an invitation, by the event's uid. One may ask for several. */
const toasts = new Map<string, number>();

/** The person answers, or the event is gone: no toast may say any longer that this is still to be done. */
export function endAskedAnew(uid: string): void {
  const toast = toasts.get(uid);
  toasts.delete(uid);
  if (toast !== undefined && ![...toasts.values()].includes(toast)) notifyStack.removeNotify(toast);
}

export function noteAskedAnew(uids: readonly string[], toast: number): void {
  // Of a series, several answers may be asked for at once.
  for (const uid of new Set(uids)) {
    endAskedAnew(uid);
    toasts.set(uid, toast);
  }
}
