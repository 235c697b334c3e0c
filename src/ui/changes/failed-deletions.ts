import { notifyStack } from '@/ui/toasts';

interface FailedDeletion {
  toast: number;
  /** Only the answer may have been lost. */
  isUnsure: boolean;
}

/** Those that a toast tells of now, by the event's uid. */
const failures = new Map<string, FailedDeletion>();

/**
 * The event is gone, whoever has deleted it: no toast may say any longer that this is still to be done. Tells whether it
 * was the person themselves.
 */
export function endFailedDeletion(uid: string): boolean {
  const failure = failures.get(uid);
  if (!failure) return false;
  notifyStack.removeNotify(failure.toast);
  failures.delete(uid);
  return failure.isUnsure;
}

export function noteFailedDeletion(uid: string, failure: FailedDeletion): void {
  endFailedDeletion(uid);
  failures.set(uid, failure);
  notifyStack.whenGone(failure.toast, () => {
    if (failures.get(uid) === failure) failures.delete(uid);
  });
}
