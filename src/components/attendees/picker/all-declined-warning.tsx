/*
 * Warns below the picker when the selected attendees amount to an only attendee who has declined.
 */
import { memo } from 'react';
import { FormFieldError } from '@/components/controls';
import { isOnlyAttendeeDeclined } from '@/components/event-services';
import { formatMessage } from '@/foundation/messages';
import { isSameEmail } from '@/foundation/text';
import { messages } from '../messages';
import type { AttendeesSelectProps } from './attendees-select-props';
import styles from './picker.module.css';

export const AllDeclinedWarning = memo(function AllDeclinedWarning({
  organizer,
  selected,
  userEmail,
}: Pick<AttendeesSelectProps, 'organizer' | 'selected' | 'userEmail'>) {
  // Shown to the organizer alone: for any other user the emails differ and nothing is drawn,
  // whatever the attendees have answered.
  if (!isSameEmail(organizer?.email, userEmail) || !isOnlyAttendeeDeclined(selected)) return null;
  return (
    <FormFieldError testId="attendees-all-declined" containerClassName={styles.warning}>
      {formatMessage(messages.allDeclined)}
    </FormFieldError>
  );
});
