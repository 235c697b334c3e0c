import { useEffect, useRef } from 'react';
import type { FetchErrorListener } from './planner-props';

/** The end of a failure is told too, or one bad answer would block the host's form for good. */
export function useErrorReport(error: Error | null, listener: FetchErrorListener): void {
  const hasFailed = useRef(false);
  useEffect(() => {
    if (error || hasFailed.current) listener(error);
    hasFailed.current = error !== null;
  }, [error, listener]);
}
