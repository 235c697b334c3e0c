import { notifyStack } from '@/ui/toasts';

/** The toasts that tell of them, by the event's uid. */
const toasts = new Map<string, number>();

/** The event is gone, whoever has deleted it: no toast may say any longer that this is still to be done. */
export function endFailedDeletion(uid: string): void {
  const toast = toasts.get(uid);
  if (toast !== undefined) notifyStack.removeNotify(toast);
  toasts.delete(uid);
}

/** The server may have deleted it all the same, and only the answer be lost. */
export function noteFailedDeletion(uid: string, toast: number): void {
  endFailedDeletion(uid);
  toasts.set(uid, toast);
}
