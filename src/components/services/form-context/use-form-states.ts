/*
 * Keeps two copies of the event, the baseline and the edited one, and merges later data into them.
 * A new `givenState` runs `follow` in an effect: untouched fields go into the current state, then
 * the incoming event becomes the baseline for the next comparison.
 */
import isEqual from 'fast-deep-equal';
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { type EventFormState, getDefaultEventFormState } from '@/components/form-model';
import { useLatestCallback } from '@/foundation/state/react';
import { AppLogger } from '@/telemetry/logger';
import { takeUntouchedFields } from './take-untouched-fields';

/** The event as the form opened and as it is now. Data that arrives later never overwrites an edit. */
export function useFormStates(givenState: EventFormState | undefined) {
  const [initialFormState, setInitialFormState] = useState(() => givenState ?? getDefaultEventFormState());
  const [currentFormState, setCurrentFormState] = useState(initialFormState);
  const flushTypingRef = useRef<() => void>(null);

  const follow = useLatestCallback((incoming: EventFormState) => {
    const getDiff = (current: EventFormState) =>
      takeUntouchedFields({ initial: initialFormState, current, incoming });
    // Only the names of the fields are logged: their values are somebody's meeting.
    const fields = Object.keys(getDiff(currentFormState));
    if (fields.length > 0) {
      AppLogger.get().warn(
        '[EventFormStateProvider#useEffect] update currentFormState from "initialState" prop',
        { diff: fields },
      );
      // The flush may queue typed text that this render's `currentFormState` lacks, so the updater
      // below works out the difference again from the latest state.
      flushTypingRef.current?.();
      setCurrentFormState((current) => ({ ...current, ...getDiff(current) }));
    }
    // Runs even when no field was taken: with baseline "A", edit "C" and incoming "B", the edit
    // stays and the baseline becomes "B".
    if (!isEqual(incoming, initialFormState)) {
      AppLogger.get().warn(
        '[EventFormStateProvider#useEffect] update initialFormState from "initialState" prop',
        { new: { uid: incoming.uid } },
      );
      setInitialFormState(incoming);
    }
  });
  // On mount the given state is itself the baseline, so the first run changes nothing.
  useEffect(() => {
    if (givenState) follow(givenState);
  }, [givenState, follow]);

  const resetFormState = useCallback(() => {
    const blank = getDefaultEventFormState();
    setInitialFormState(blank);
    setCurrentFormState(blank);
  }, []);

  return useMemo(
    () => ({
      initialFormState,
      setInitialFormState,
      currentFormState,
      setCurrentFormState,
      flushTypingRef,
      resetFormState,
    }),
    [initialFormState, currentFormState, resetFormState],
  );
}
