import isEqual from 'fast-deep-equal';
import type { EventFormMode, EventFormState } from '@/components/form-model';

const BOOKED_FIELDS = ['from', 'to', 'fullDay', 'recurrence', 'confrooms'] as const;

/** A saved event has its rooms already: a new title needs no check of them. */
export function isRoomCheckNeeded({
  mode,
  currentFormState: current,
  initialFormState: initial,
}: {
  mode: EventFormMode | null;
  currentFormState: EventFormState;
  initialFormState: EventFormState;
}): boolean {
  return mode === 'create' || BOOKED_FIELDS.some((field) => !isEqual(current[field], initial[field]));
}
