import { useCallback } from 'react';
import { logSharedError } from '../intranet/booking-errors';

/** For a request of the planner. Null says that its failure is over. */
export function createFetchErrorReporter(
  category: string,
  setFlag: (hasFailed: boolean) => unknown,
  counts: (error: Error) => boolean = () => true,
) {
  return (error: Error | null): void => {
    setFlag(error !== null && counts(error));
    if (error) logSharedError(category, error);
  };
}

/** For a failure while drawing. */
export function useConfroomsErrorReporter(category: string) {
  return useCallback(
    (error: unknown, componentStack?: string) => logSharedError(category, error, componentStack),
    [category],
  );
}
