/*
 * Gathers the behaviour of the description field as small hooks: storing changes, reporting
 * validity and focus, tidying the text on leaving, and deciding whether the field is shown. They
 * work on the form state and radars shared by the whole form.
 */
import type { EventFormMode, SetEventFormState } from '@/components/form-model';
import { markFieldGroupUsed, useEventFormRadars, useEventFormState } from '@/components/form-services';
import { EventFormError } from '@/config';
import { useLatestCallback } from '@/foundation/state/react';
import { useFieldSetter } from '../frame/use-field-setter';
import { useValidityReport } from '../frame/use-validity-report';
import { trimValue } from '../layout/trim-value';

export function useDescriptionChangeHandlers(setCurrentFormState: SetEventFormState) {
  return { handleDescriptionChange: useFieldSetter(setCurrentFormState, 'description') };
}

export function useDescriptionValidity(mode: EventFormMode) {
  const report = useValidityReport(mode);
  // The field group is marked as used on every validity change, whether the text became valid or
  // not.
  const handleDescriptionValidStateChange = useLatestCallback((isValid: boolean) => {
    markFieldGroupUsed('description');
    report(isValid, EventFormError.DESCRIPTION_LIMIT);
  });
  return { handleDescriptionValidStateChange };
}

/** For when the field is left. Many programs end a text with an empty line: without it, it would pass for a new one. */
export function useDescriptionTidying(): (text: string) => string {
  const { openEvent } = useEventFormState();
  return useLatestCallback((text: string) => {
    // Read at the time of the call, not at render. If both texts match after trimming, the stored
    // one returns untouched: stored "Hi" with a trailing empty line stays so.
    const stored = openEvent.getEdit().seen.description;
    return trimValue(text) === trimValue(stored) ? stored : trimValue(text);
  });
}

export function useDescriptionFocusRadar(mode: EventFormMode) {
  return { handleDescriptionFocus: useEventFormRadars(mode).radars.clickDescription };
}

/**
 * Looks at the text the form opened with, so a read-only field is hidden only if it began empty.
 */
export function useDescriptionVisibility(isEditable: boolean) {
  const { initialFormState } = useEventFormState();
  return { isDescriptionVisible: isEditable || initialFormState.description !== '' };
}
