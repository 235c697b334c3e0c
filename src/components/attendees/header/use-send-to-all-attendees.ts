/*
 * Decides whether one letter to all participants can be offered, and opens a compose link
 * addressed to them.
 */
import { useCurrentUser } from '@/client/models';
import type { EventFormMode, EventFormState } from '@/components/form-model';
import { isIcsOrMlEvent } from '@/components/form-services';
import { ATTENDEES_PAGE_SIZE, LoadState } from '@/config';
import { useLatestCallback } from '@/foundation/state/react';
import { isSameEmail, uniqueByEmail } from '@/foundation/text';
import { buildComposeMailLink, openLink } from '@/ui/links';

interface SendToAllOptions extends Pick<EventFormState, 'attendees' | 'attendeesCount' | 'eventSource'> {
  organizer?: { email: string } | null;
  subject: string;
  attendeesLoadingStatus: LoadState;
  mode: EventFormMode;
}

/** One letter to everybody else in the event. */
export function useSendToAllAttendees({ organizer, attendees, attendeesCount, ...event }: SendToAllOptions) {
  const { user } = useCurrentUser();
  // Needs at least two attendees and no more than one page of them. Outside create mode the list
  // must also be fully loaded, since a letter written earlier would miss people.
  const isSendAllButtonEnabled =
    !isIcsOrMlEvent(event.eventSource) &&
    attendeesCount > 1 &&
    attendeesCount <= ATTENDEES_PAGE_SIZE &&
    (event.mode === 'create' || event.attendeesLoadingStatus === LoadState.LOADED);

  const onSendAll = useLatestCallback(() => {
    // The organizer goes first and duplicates are merged; empty addresses and the user's own are
    // then dropped. With organizer A, attendees A and B, and B as the user, only A gets the
    // letter.
    const recipients = uniqueByEmail(organizer ? [organizer, ...attendees] : attendees)
      .map(({ email }) => email)
      .filter((email) => email && !isSameEmail(email, user.email));
    const sendAllUrl = buildComposeMailLink(recipients, event.subject);
    openLink(sendAllUrl);
  });

  return { isSendAllButtonEnabled, onSendAll };
}
