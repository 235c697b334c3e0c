/*
 * Lets the user pick or type the next organizer and hands the event over to that person. handOver
 * settles on one email, checks it and runs changeOrganizer, whose callbacks decide what follows:
 * an inline error, a follow-up screen or closing. The chosen email is state of this component,
 * because the select and the follow-ups both need it and the base modal drops its children while
 * loading. The typed text sits in a ref shared with the select; handOver reads it when the button
 * is pressed.
 */
import { useRef, useState } from 'react';
import type { EventURI } from '@/client/graphql/documents';
import { useCurrentUser } from '@/client/models';
import { type FormAttendee, virtualAttendeeFromEmail } from '@/components/form-model';
import { formatMessage, type Message } from '@/foundation/messages';
import { useSingleRun } from '@/foundation/state/react';
import { isSameEmail, isValidEmail, normalizeEmail } from '@/foundation/text';
import { AppFootnote } from '@/ui/elements';
import { ModalId, useModalManager } from '@/ui/modals';
import type { Contact } from '../contacts/contact';
import { useContactsSearch } from '../contacts/use-contacts-search';
import {
  ChangeEventOrganizerModalAttendeeChip,
  ChangeEventOrganizerModalAttendeeSelect,
} from './attendee-select';
import { ChangeEventOrganizerBaseModal } from './base-modal';
import {
  ChangeEventOrganizerModalAttendeeCanNotBecomeOrganizer,
  ChangeEventOrganizerModalAttendeeNotFound,
} from './follow-ups';
import { messages } from './messages';
import styles from './organizer.module.css';
import { useChangeOrganizer } from './use-change-organizer';

interface ChangeEventOrganizerModalProps {
  /**
   * Called after a successful change, and also by a follow-up's close button when there is no
   * dialog to close.
   */
  closeEventForm: () => void;
  /** Absent on a page whose address names no event. */
  eventUriObject: EventURI | undefined;
}

declare module '@/ui/modals' {
  interface ModalPropsById {
    EVENT_ORGANIZER_CHANGE_FROM_ATTENDEES_RIGHTS_MENU: ChangeEventOrganizerModalProps;
  }
}

/**
 * The keys also type the followUp state, so a callback can name only a screen that exists here.
 * Both components must take the same props.
 */
const FOLLOW_UPS = {
  attendeeNotFound: ChangeEventOrganizerModalAttendeeNotFound,
  attendeeCanNotBecomeOrganizer: ChangeEventOrganizerModalAttendeeCanNotBecomeOrganizer,
};

/**
 * The order of the spreads matters: a matching contact comes last and overrides the defaults.
 * Without a match, spreading undefined adds nothing, and the chip is built from the email alone.
 */
function toChipAttendee(email: string, contacts: readonly Contact[]): FormAttendee {
  return {
    ...virtualAttendeeFromEmail({ email, status: 'needs-action' }),
    uniqueKey: email,
    isFreeBusyVisible: false,
    isVirtual: false,
    ...contacts.find((contact) => isSameEmail(contact.email, email)),
  };
}

export function ChangeEventOrganizerModal({
  closeEventForm,
  eventUriObject,
}: ChangeEventOrganizerModalProps) {
  const manager = useModalManager();
  const contacts = useContactsSearch(useCurrentUser().user.email);
  const { changeOrganizer } = useChangeOrganizer(eventUriObject);
  const [selectedEmail, setSelectedEmail] = useState('');
  const [followUp, setFollowUp] = useState<keyof typeof FOLLOW_UPS>();
  const [error, setError] = useState<Message>();
  const [isLoading, run] = useSingleRun();
  const searchString = useRef('');

  // Otherwise this is a page, and the way to close the form is the way to close it.
  const isDialog = manager?.activeModalType === ModalId.EVENT_ORGANIZER_CHANGE_FROM_ATTENDEES_RIGHTS_MENU;
  // Stays undefined on a page, which is why success calls it optionally and a follow-up falls back
  // to closeEventForm.
  const closeDialog = isDialog ? manager.closeActiveModal : undefined;

  // Choosing discards the typed text and the old error. With an empty string it clears the
  // selection as well, which is how a click on the chip leads back to typing.
  function choose(email: string): void {
    searchString.current = '';
    setSelectedEmail(email);
    setError(undefined);
  }

  async function handOver(): Promise<void> {
    // A chosen email wins; the typed text counts only when nothing is chosen.
    const email = selectedEmail || normalizeEmail(searchString.current);
    // Has to precede the check, since it clears the error that a failed check then sets. It also
    // turns typed text into selectedEmail, which the chip and the follow-ups read.
    choose(email);
    if (!isValidEmail(email)) return setError(email ? messages.badEmail : messages.noEmail);
    await run(
      changeOrganizer({
        email,
        onAttendeeNotFoundError: () => setFollowUp('attendeeNotFound'),
        onAttendeeDidNotAcceptEventError: () => setFollowUp('attendeeCanNotBecomeOrganizer'),
        onExternalCalendarAttendeeError: () => setError(messages.refusedExternal),
        onSuccess: () => {
          closeDialog?.();
          closeEventForm();
        },
      }),
    );
  }

  const chip = (
    <ChangeEventOrganizerModalAttendeeChip
      attendee={toChipAttendee(selectedEmail, contacts.state.contacts)}
      isEditable={!followUp}
      onClick={() => choose('')}
    />
  );

  // Nothing here resets followUp, so the follow-up stays until the modal goes away. Without an
  // event changeOrganizer returns before any request, so no callback sets it.
  if (followUp && eventUriObject) {
    const FollowUp = FOLLOW_UPS[followUp];
    const handleClose = closeDialog ?? closeEventForm;
    return (
      <FollowUp
        chip={chip}
        eventUriObject={eventUriObject}
        organizerEmail={selectedEmail}
        handleClose={handleClose}
      />
    );
  }
  return (
    <ChangeEventOrganizerBaseModal
      title={formatMessage(messages.title)}
      description={formatMessage(messages.description)}
      actions={[
        { text: formatMessage(messages.handOver), appearance: 'accent', onClick: () => void handOver() },
      ]}
      isLoading={isLoading}
    >
      <ChangeEventOrganizerModalAttendeeSelect
        chip={chip}
        contacts={contacts}
        searchString={searchString}
        selectedEmail={selectedEmail}
        setSelectedEmail={choose}
      />
      {error && (
        <div role="alert" className={styles.error}>
          <AppFootnote>{formatMessage(error)}</AppFootnote>
        </div>
      )}
    </ChangeEventOrganizerBaseModal>
  );
}
