import { useRef } from 'react';
import type { EventFormState } from '@/components/form-model';
import { useEventFormState } from '@/components/services';

type TypedField = 'title' | 'description';

function differsByTypingAlone(before: EventFormState, after: EventFormState, typed: TypedField): boolean {
  const known = new Map(Object.entries(before));
  const fields = Object.entries(after);
  return (
    fields.length === known.size &&
    fields.every(([name, value]) => value === known.get(name) || name === typed)
  );
}

/** For rows that take the whole state: it stays the same object until the typing in that field pauses or ends. */
export function useRestingState(state: EventFormState, typed: TypedField): EventFormState {
  const { currentFormState: shared } = useEventFormState();
  const resting = useRef(state);
  if (state === shared || !differsByTypingAlone(resting.current, state, typed)) resting.current = state;
  return resting.current;
}
