import { showRequestError } from '@/client/models';
import { eventChangeErrorHandler } from '@/components/form-model';
import { useLatestCallback } from '@/foundation/state/react';

/** Tells of a failed answer in a toast that offers to try again, and gives its id. */
export function useEventReactionErrorHandler(
  onError?: (error: unknown) => void,
): (error: unknown, retry?: () => unknown, stays?: boolean) => number {
  return useLatestCallback((error: unknown, retry?: () => unknown, stays?: boolean) => {
    onError?.(error);
    return showRequestError(eventChangeErrorHandler, error, retry && (() => void retry()), { stays });
  });
}
