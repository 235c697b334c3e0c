import isEqual from 'fast-deep-equal';
import type { EventEdit } from '@/components/form-model';
import { getLocalInterval } from '@/foundation/dates';
import { followEventAttendees } from '../store/attendees-actions';

export const isSavedTime = ({ seen, shown }: EventEdit): boolean =>
  isEqual(getLocalInterval(seen), getLocalInterval(shown));

/** The store takes the people as the form has them. They have answered for the saved hour, and for no other one. */
export function followOpenEvent(edit: EventEdit, isNew: boolean): void {
  const { seen, shown } = edit;
  void followEventAttendees({
    ...shown,
    organizer: isNew ? undefined : shown.organizer,
    answered: !isNew && isSavedTime(edit) ? seen.attendees : [],
  });
}
