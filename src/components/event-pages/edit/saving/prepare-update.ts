import type { EventUpdate } from '@/components/event-form';
import { isTaskCalendarEvent } from '@/components/event-services';
import {
  EventFormField,
  type EventFormState,
  getChangedFormFields,
  isRuleFollowing,
} from '@/components/form-model';
import { buildUpdateEventInput } from './build-update-event-input';

/** The save that leads from the event as it was loaded to what the form holds. */
export function prepareUpdate(initial: EventFormState, shown: EventFormState): EventUpdate {
  // Whoever makes a task of it could never give its rooms back: the form of a task does not show them.
  const isFreed = isTaskCalendarEvent(shown) && (initial.hasConfrooms || shown.confrooms);
  const current = isFreed ? { ...shown, confrooms: [] } : shown;
  const leftOut = [
    // The form has a list only once the booked rooms have come. What is chosen then stays so, whatever fails later.
    ...(current.confrooms ? [] : [EventFormField.CONFROOMS]),
    // Nobody chose it, and it must not keep an event from moving alone.
    ...(isRuleFollowing(initial, current) ? [EventFormField.RECURRENCE] : []),
  ];
  const updatedFields = getChangedFormFields(initial, current, leftOut);
  return {
    event: buildUpdateEventInput(current, initial, updatedFields),
    updatedFields,
    attendeesCount: Math.max(initial.attendeesCount - 1, 0),
  };
}
