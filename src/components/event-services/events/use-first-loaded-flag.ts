import { useCallback, useRef } from 'react';

interface LoadingState {
  loadingCalendars: boolean;
  loadingEvent: boolean;
  skipEvents: boolean;
}

interface FirstLoadedFlag {
  /** As it was when the component was last drawn: the two functions below set it without drawing anew. */
  firstLoaded: boolean;
  updateFirstLoadedOnCompleted: () => void;
  updateFirstLoadedOnSkipped: (state: LoadingState) => void;
}

/** Whether a first answer has come, or there turned out to be nothing to ask for. */
export function useFirstLoadedFlag(): FirstLoadedFlag {
  const flag = useRef(false);
  const updateFirstLoadedOnCompleted = useCallback(() => {
    flag.current = true;
  }, []);
  const updateFirstLoadedOnSkipped = useCallback(
    ({ loadingCalendars, loadingEvent, skipEvents }: LoadingState) => {
      flag.current ||= skipEvents && !loadingCalendars && !loadingEvent;
    },
    [],
  );
  return { firstLoaded: flag.current, updateFirstLoadedOnCompleted, updateFirstLoadedOnSkipped };
}
