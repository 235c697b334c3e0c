import { showRequestError } from '@/client/models';
import { eventChangeErrorHandler } from '@/components/form-model';
import { useLatestCallback } from '@/foundation/state/react';

/**
 * Tells of a failed answer in a toast that offers to try again, and gives its id. No form holds the answer, so the toast
 * stays until the person has read it.
 */
export function useEventReactionErrorHandler(
  onError?: (error: unknown) => void,
): (error: unknown, retry?: () => unknown) => number {
  return useLatestCallback((error: unknown, retry?: () => unknown) => {
    onError?.(error);
    return showRequestError(eventChangeErrorHandler, error, retry && (() => void retry()), { stays: true });
  });
}
