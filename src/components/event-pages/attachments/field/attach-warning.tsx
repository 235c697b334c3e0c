/*
 * Shows at most one warning about who can see the files, chosen by configuration. The check for
 * external attendees comes first: it waits for the list to settle, asks the mail service and shows
 * its text only after a clear yes. Otherwise a fixed notice appears, unless it is switched off.
 */
import { memo, useEffect, useState } from 'react';
import { MailApiService } from '@/client/rest';
import { selectAttendeesCount, selectSelectedAttendees } from '@/components/attendees';
import { FormField } from '@/components/controls';
import {
  ATTACHES_OR_NOTE_WARNING_DISABLED,
  EXTERNAL_ATTENDEES_WARNING_DEBOUNCE_DELAY,
  EXTERNAL_ATTENDEES_WARNING_ENABLED,
} from '@/config/constants';
import { formatMessage, type Message, NBSP } from '@/foundation/messages';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { Icon24Info } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import styles from './field.module.css';

function Warning({ message, testId }: { message: Message; testId: string }) {
  return (
    <FormField icon={<Icon24Info />} {...getTestIdProps(testId)}>
      <div className={styles.warning}>{formatMessage(message, { nbsp: NBSP })}</div>
    </FormField>
  );
}

function ExternalAttendeesWarning() {
  // A count of 1 is not enough: the check starts with the second attendee.
  const hasGuests = useGlobalStateSelector(selectAttendeesCount) > 1;
  // Joined into one string because effects compare dependencies by identity: a new array on each
  // render would restart the timer each time, while equal strings do not.
  const addresses = useGlobalStateSelector(selectSelectedAttendees)
    .map(({ email }) => email)
    .join('\n');
  const [hasExternal, setHasExternal] = useState(false);

  useEffect(() => {
    if (!hasGuests) return;
    // Clearing the timer stops only a check that has not been sent. This flag drops the answer of
    // one already under way for an older list.
    let isCurrent = true;
    const check = async () => {
      const { data } = await MailApiService.get().checkHasExternalEmails({ emails: addresses.split('\n') });
      // Anything but a literal true, a missing answer included, hides the warning.
      if (isCurrent) setHasExternal(data === true);
    };
    const timer = window.setTimeout(() => void check(), EXTERNAL_ATTENDEES_WARNING_DEBOUNCE_DELAY);
    return () => {
      isCurrent = false;
      window.clearTimeout(timer);
    };
  }, [hasGuests, addresses]);

  return (
    hasGuests &&
    hasExternal && <Warning message={messages.externalWarning} testId="attach-warning-external-attendees" />
  );
}

/** Says who will, or will not, get at the files. */
export const AttachWarning = memo(function AttachWarning({ hasAttaches }: { hasAttaches: boolean }) {
  if (EXTERNAL_ATTENDEES_WARNING_ENABLED) return hasAttaches && <ExternalAttendeesWarning />;
  if (ATTACHES_OR_NOTE_WARNING_DISABLED) return null;
  return <Warning message={messages.publicWarning} testId="attach-warning-attaches-or-note" />;
});
