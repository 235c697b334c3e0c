import type { EventFormMode, EventFormState, SetEventFormState } from '@/components/form-model';
import { markFieldGroupUsed, useEventFormRadars, useEventFormState } from '@/components/services';
import { EventFormError } from '@/config';
import { useLatestCallback } from '@/foundation/state/react';
import { useFieldSetter } from '../frame/use-field-setter';
import { useValidityReport } from '../frame/use-validity-report';

export function useDescriptionChangeHandlers(
  setCurrentFormState: SetEventFormState,
  setInitialFormState?: SetEventFormState,
) {
  const handleDescriptionChange = useFieldSetter(setCurrentFormState, 'description');
  /** For an editor that spells the stored text in its own way: that is no change. */
  const handleDescriptionInit = useLatestCallback((description: string, given: string) => {
    // What was changed before the editor came stays a change.
    const respell = (state: EventFormState) =>
      state.description === given ? { ...state, description } : state;
    setCurrentFormState(respell);
    setInitialFormState?.(respell);
  });
  return { handleDescriptionChange, handleDescriptionInit };
}

export function useDescriptionValidity(mode: EventFormMode) {
  const report = useValidityReport(mode);
  const handleDescriptionValidStateChange = useLatestCallback((isValid: boolean) => {
    markFieldGroupUsed('description');
    report(isValid, EventFormError.DESCRIPTION_LIMIT);
  });
  return { handleDescriptionValidStateChange };
}

export function useDescriptionFocusRadar(mode: EventFormMode) {
  return { handleDescriptionFocus: useEventFormRadars(mode).radars.clickDescription };
}

export function useDescriptionVisibility(isEditable: boolean) {
  const { initialFormState } = useEventFormState();
  return { isDescriptionVisible: isEditable || initialFormState.description !== '' };
}
