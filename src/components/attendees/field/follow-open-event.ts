import isEqual from 'fast-deep-equal';
import type { EventEdit } from '@/components/form-model';
import { getLocalInterval } from '@/foundation/dates';
import { followEventAttendees } from '../store/attendees-actions';

/** The store takes the people as the form has them. They have answered for the saved hour, and for no other one. */
export function followOpenEvent({ seen, shown }: EventEdit, isNew: boolean): void {
  const isSavedTime = !isNew && isEqual(getLocalInterval(seen), getLocalInterval(shown));
  void followEventAttendees({
    ...shown,
    organizer: isNew ? undefined : shown.organizer,
    answered: isSavedTime ? seen.attendees : [],
  });
}
