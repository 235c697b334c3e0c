/*
 * Offers the next step when the chosen person can't take the event over yet: adding someone who is
 * absent, or reminding someone who has not accepted. Both exported components only supply texts, a
 * log category and a send function to Invitation, which runs the request and switches to the
 * waiting screen. Neither retries the change of organizer; the user has to come back for that once
 * the person has accepted.
 */
import { useApolloClient } from '@apollo/client';
import { type ReactNode, useState } from 'react';
import { AppendAttendee, type EventURI, ReInviteAttendee } from '@/client/graphql/documents';
import { PlainErrorMessages, showRequestError } from '@/client/models';
import { AttendeeRole } from '@/config';
import { EM_DASH, formatMessage, type Message, NBSP } from '@/foundation/messages';
import { coreLoggerDispatchError } from '@/foundation/page';
import { useSingleRun } from '@/foundation/state/react';
import { isSameEmail, normalizeEmail, toShownLine } from '@/foundation/text';
import { useVisit } from '@/navigation';
import { Tag } from '@/telemetry/errors';
import { createAttendee } from '../store/attendees-actions';
import { ChangeEventOrganizerBaseModal } from './base-modal';
import { messages } from './messages';

interface FollowUpProps {
  chip: ReactNode;
  eventUriObject: EventURI;
  handleClose: () => void;
  /** Of the person who is to become the organizer. */
  organizerEmail: string;
}

interface InvitationProps extends FollowUpProps {
  /**
   * Title, description and action belong to the first screen, done is the title of the second, and
   * offline and failed are the error texts.
   */
  texts: Record<'title' | 'description' | 'action' | 'done' | 'offline' | 'failed', Message>;
  logCategory: string;
  /** Gives the attendees that the server names. */
  send: () => Promise<readonly { email: string; name: string | null }[] | null | undefined>;
}

/**
 * Supplies the typographic values to the texts that hold {nbsp} or {mdash}. A text with another
 * placeholder, such as waitForAnswer, needs formatMessage with its own values.
 */
const format = (message: Message) => formatMessage(message, { nbsp: NBSP, mdash: EM_DASH });

/** Only somebody who has accepted can take the event over: this invites them, and then says to wait. */
function Invitation({ texts, organizerEmail, ...props }: InvitationProps) {
  const [isLoading, run] = useSingleRun();
  // Doubles as the sign that the invitation went out: undefined means the first screen, a name
  // means the second.
  const [attendeeName, setAttendeeName] = useState<string>();

  // A failure is logged and shown but not thrown on. attendeeName then stays unset, so the first
  // screen returns after the skeleton and its button can be pressed again.
  async function invite(): Promise<void> {
    try {
      const attendees = await props.send();
      // The email is the fallback for a missing list, a person not in it and a null or empty name.
      // For example, a match with name null yields organizerEmail, so a successful send still
      // leads to the second screen.
      setAttendeeName(
        attendees?.find(({ email }) => isSameEmail(email, organizerEmail))?.name || organizerEmail,
      );
    } catch (error) {
      coreLoggerDispatchError(error, undefined, { tag: Tag.API, category: props.logCategory });
      showRequestError(new PlainErrorMessages(texts.offline, texts.failed), error);
    }
  }

  if (attendeeName) {
    return (
      <ChangeEventOrganizerBaseModal
        title={format(texts.done)}
        description={formatMessage(messages.waitForAnswer, { attendeeName: toShownLine(attendeeName) })}
        actions={[
          {
            text: format(messages.backToEvent),
            appearance: 'neutral',
            mode: 'secondary',
            onClick: props.handleClose,
          },
        ]}
      />
    );
  }
  return (
    <ChangeEventOrganizerBaseModal
      title={format(texts.title)}
      description={format(texts.description)}
      actions={[{ text: format(texts.action), appearance: 'accent', onClick: () => void run(invite) }]}
      isLoading={isLoading}
    >
      {props.chip}
    </ChangeEventOrganizerBaseModal>
  );
}

export function ChangeEventOrganizerModalAttendeeNotFound(props: FollowUpProps) {
  const client = useApolloClient();
  const visit = useVisit();
  const { eventUriObject: uri, organizerEmail: email } = props;

  // The server comes first and the form's store second: if the mutation throws, the store gains
  // nobody who was not invited. The returned list serves only to find the person's name.
  async function send() {
    const input = { attendee: { email, role: AttendeeRole.REQUIRED } };
    const { data } = await client.mutate({
      mutation: AppendAttendee,
      variables: { uri, input },
      // A form under the dialog must learn that the person is invited, or its save would invite them again.
      refetchQueries: 'active',
    });
    // By now the store may hold the people of another event.
    if (visit.isShown()) await createAttendee({ email: normalizeEmail(email), status: 'needs-action' });
    return data?.appendAttendee;
  }

  return (
    <Invitation
      {...props}
      texts={{
        title: messages.absentTitle,
        description: messages.absentText,
        action: messages.add,
        done: messages.added,
        offline: messages.addOffline,
        failed: messages.addFailed,
      }}
      logCategory="chng-ev-org-add-usr"
      send={send}
    />
  );
}

/**
 * The person is already an attendee here, so unlike the absent case this sends no role and adds
 * nobody to the store.
 */
export function ChangeEventOrganizerModalAttendeeCanNotBecomeOrganizer(props: FollowUpProps) {
  const client = useApolloClient();
  const variables = { uri: props.eventUriObject, input: { attendee: { email: props.organizerEmail } } };

  return (
    <Invitation
      {...props}
      texts={{
        title: messages.undecidedTitle,
        description: messages.undecidedText,
        action: messages.remind,
        done: messages.reminded,
        offline: messages.remindOffline,
        failed: messages.remindFailed,
      }}
      logCategory="chng-ev-org-reinv"
      send={async () =>
        (await client.mutate({ mutation: ReInviteAttendee, variables })).data?.reInviteAttendee
      }
    />
  );
}
