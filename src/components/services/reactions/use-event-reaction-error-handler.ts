import { showRequestError } from '@/client/models';
import { eventChangeErrorHandler } from '@/components/form-model';
import { useLatestCallback } from '@/foundation/state/react';

/** Tells of a failed answer in a toast that offers to try again. */
export function useEventReactionErrorHandler(
  onError?: (error: unknown) => void,
): (error: unknown, retry?: () => unknown) => void {
  return useLatestCallback((error: unknown, retry?: () => unknown) => {
    showRequestError(eventChangeErrorHandler, error, retry && (() => void retry()));
    onError?.(error);
  });
}
