import type { EventFormMode } from '@/components/form-model';
import { flagError, useEventFormRadars, useEventFormState } from '@/components/services';
import type { EventFormError } from '@/config';
import { useLatestCallback } from '@/foundation/state/react';

export type ReportValidity = (isValid: boolean, error: EventFormError) => void;

/** For the inputs with a limit on their length. */
export function useValidityReport(mode: EventFormMode): ReportValidity {
  const { setErrors } = useEventFormState();
  const { radars } = useEventFormRadars(mode);
  return useLatestCallback((isValid, error) => {
    setErrors(flagError(error, !isValid));
    if (!isValid) radars.renderSymbolCounterError();
  });
}
