import { notifyStack } from '@/ui/toasts';

/** The toasts that tell of them now, by the event's uid. */
const toasts = new Map<string, number>();

/**
 * The event is gone, whoever has deleted it: no toast may say any longer that this is still to be done. Tells whether
 * one did.
 */
export function endFailedDeletion(uid: string): boolean {
  const toast = toasts.get(uid);
  if (toast !== undefined) notifyStack.removeNotify(toast);
  return toasts.delete(uid);
}

/** The server may have deleted it all the same, and only the answer be lost. */
export function noteFailedDeletion(uid: string, toast: number): void {
  endFailedDeletion(uid);
  toasts.set(uid, toast);
  notifyStack.whenGone(toast, () => {
    if (toasts.get(uid) === toast) toasts.delete(uid);
  });
}
