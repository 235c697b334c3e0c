import type { EventFormMode, SetEventFormState } from '@/components/form-model';
import { markFieldGroupUsed, useEventFormRadars, useEventFormState } from '@/components/services';
import { EventFormError } from '@/config';
import { useLatestCallback } from '@/foundation/state/react';
import { useFieldSetter } from '../frame/use-field-setter';
import { useValidityReport } from '../frame/use-validity-report';

export function useDescriptionChangeHandlers(setCurrentFormState: SetEventFormState) {
  return { handleDescriptionChange: useFieldSetter(setCurrentFormState, 'description') };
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
