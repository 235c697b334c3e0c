/*
 * Makes a stable setter for one field; setting the same value returns the old state object, so
 * nothing counts as changed.
 */
import { useCallback } from 'react';
import type { EventFormState, SetEventFormState } from '@/components/form-model';

export function useFieldSetter<Field extends keyof EventFormState>(
  setState: SetEventFormState,
  field: Field,
) {
  return useCallback(
    (value: EventFormState[Field]) =>
      setState((state) => (state[field] === value ? state : { ...state, [field]: value })),
    [setState, field],
  );
}
