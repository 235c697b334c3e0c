import type { EventUpdate } from '@/components/event-form';
import { EventFormField, type EventFormState, getChangedFormFields } from '@/components/form-model';
import { areRoomsKnown } from '../../chosen-rooms';
import { buildUpdateEventInput } from './build-update-event-input';

/** The save that leads from the event as it was loaded to what the form holds. */
export function prepareUpdate(initial: EventFormState, current: EventFormState): EventUpdate {
  const updatedFields = getChangedFormFields(
    initial,
    current,
    areRoomsKnown() ? [] : [EventFormField.CONFROOMS],
  );
  return {
    event: buildUpdateEventInput(current, initial, updatedFields),
    updatedFields,
    attendeesCount: Math.max(initial.attendeesCount - 1, 0),
  };
}
