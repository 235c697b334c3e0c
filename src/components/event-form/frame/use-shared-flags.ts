import { useEffect } from 'react';
import { type EventFormState, hasFormChanges } from '@/components/form-model';
import { useEventFormState } from '@/components/services';

/** Keeps the context's "changed" and "show errors" in step with the fields. */
export function useSharedFlags(localState: EventFormState): void {
  const { initialFormState, isValid, setIsChanged, setIsShowErrors } = useEventFormState();
  const isChanged = hasFormChanges(initialFormState, localState);
  useEffect(() => setIsChanged(isChanged), [isChanged, setIsChanged]);
  // Only a save shows them: a busy room must not make an error of a title that nobody has got to yet.
  useEffect(() => {
    if (isValid) setIsShowErrors(false);
  }, [isValid, setIsShowErrors]);
}
