import { useRef } from 'react';
import type { EventFormState } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';

function differsByTypingAlone(before: EventFormState, after: EventFormState): boolean {
  const known = new Map(Object.entries(before));
  const fields = Object.entries(after);
  return (
    fields.length === known.size &&
    fields.every(([name, value]) => value === known.get(name) || name === 'title' || name === 'description')
  );
}

/** Stays the same object until the typing in the title or the description pauses or ends. */
export function useRestingState(state: EventFormState): EventFormState {
  const { currentFormState: shared } = useEventFormState();
  const resting = useRef(state);
  if (state === shared || !differsByTypingAlone(resting.current, state)) resting.current = state;
  return resting.current;
}
