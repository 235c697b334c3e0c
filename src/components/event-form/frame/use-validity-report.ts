import type { EventFormMode } from '@/components/form-model';
import { flagError, useEventFormRadars, useEventFormState } from '@/components/form-services';
import { EventFormError } from '@/config';
import { useLatestCallback } from '@/foundation/state/react';

export type ReportValidity = (isValid: boolean, error: EventFormError) => void;

const LONG_FIELDS: Partial<Record<EventFormError, 'description' | 'location'>> = {
  [EventFormError.DESCRIPTION_LIMIT]: 'description',
  [EventFormError.LOCATION_LIMIT]: 'location',
};

/** For the inputs with a limit on their length. */
export function useValidityReport(mode: EventFormMode): ReportValidity {
  const { setErrors, openEvent } = useEventFormState();
  const { radars } = useEventFormRadars(mode);
  return useLatestCallback((isValid, error) => {
    // A text that came too long stands in the way of other changes only once it is changed itself.
    const { seen, shown } = openEvent.getEdit();
    const field = LONG_FIELDS[error];
    const isFine = isValid || (field !== undefined && seen[field] === shown[field]);
    setErrors(flagError(error, !isFine));
    if (!isFine) radars.renderSymbolCounterError();
  });
}
