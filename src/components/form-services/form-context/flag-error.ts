import type { EventFormError } from '@/config';
import type { EventFormErrors } from './form-flags';

/** For `setErrors`. Where nothing changes the errors stay the same object, and nobody draws anew. */
export function flagError(error: EventFormError, isOn: boolean) {
  return (errors: EventFormErrors): EventFormErrors =>
    Boolean(errors[error]) === isOn ? errors : { ...errors, [error]: isOn };
}
