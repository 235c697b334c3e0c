/*
 * Adapts the recurrence in the form state when the local start moves, handing followStart both the
 * old and the new start.
 */
import { useLayoutEffect, useRef } from 'react';
import type { EventFormState, SetEventFormState } from './event-form-state';
import { followStart } from './follow-start';
import { getLocalStart } from './range/date-time-range';

export function useRecurrenceFollowsStart(state: EventFormState, setState: SetEventFormState): void {
  // As a number the start compares by value, so an equal date in a new object does not run the
  // effect again.
  const startMs = getLocalStart(state).getTime();
  const previousMs = useRef(startMs);

  useLayoutEffect(() => {
    if (previousMs.current === startMs) return;
    const previousStart = new Date(previousMs.current);
    previousMs.current = startMs;
    setState((current) => {
      const recurrence = followStart(current.recurrence, previousStart, new Date(startMs));
      // Returning the same state object lets React skip the update when the recurrence did not
      // change.
      return recurrence === current.recurrence ? current : { ...current, recurrence };
    });
  }, [startMs, setState]);
}
