import { buildComposeMailLink, openLink } from '@/client/links';
import { useCurrentUser } from '@/client/models';
import type { EventFormMode, EventFormState } from '@/components/form-model';
import { isIcsOrMlEvent } from '@/components/services';
import { LoadState } from '@/config';
import { useLatestCallback } from '@/foundation/state/react';
import { isSameEmail, uniqueByEmail } from '../contacts/email';

const MAX_RECIPIENTS = 100;

interface SendToAllOptions extends Pick<EventFormState, 'attendees' | 'attendeesCount' | 'eventSource'> {
  organizer?: { email: string } | null;
  subject: string;
  attendeesLoadingStatus: LoadState;
  mode: EventFormMode;
}

/** One letter to everybody else in the event. */
export function useSendToAllAttendees({ organizer, attendees, attendeesCount, ...event }: SendToAllOptions) {
  const { user } = useCurrentUser();
  const isSendAllButtonEnabled =
    !isIcsOrMlEvent(event.eventSource) &&
    attendeesCount > 1 &&
    attendeesCount <= MAX_RECIPIENTS &&
    (event.mode === 'create' || event.attendeesLoadingStatus === LoadState.LOADED);

  const onSendAll = useLatestCallback(() => {
    const recipients = uniqueByEmail(organizer ? [organizer, ...attendees] : attendees)
      .map(({ email }) => email)
      .filter((email) => email && !isSameEmail(email, user.email));
    const sendAllUrl = buildComposeMailLink(recipients, event.subject);
    openLink(sendAllUrl);
  });

  return { isSendAllButtonEnabled, onSendAll };
}
