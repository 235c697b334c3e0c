import { useEffect, useRef } from 'react';
import type { FetchErrorListener } from './planner-props';

/** Tells the host how a request goes. The end of a failure too, or one bad answer would block its form for good. */
export function useRequestReport(
  error: Error | null,
  isLoading: boolean,
  onError: FetchErrorListener,
  onLoadingChange: (isLoading: boolean) => void,
): void {
  const hasFailed = useRef(false);
  useEffect(() => {
    if (error || hasFailed.current) onError(error);
    hasFailed.current = error !== null;
  }, [error, onError]);
  useEffect(() => void onLoadingChange(isLoading), [isLoading, onLoadingChange]);
}
