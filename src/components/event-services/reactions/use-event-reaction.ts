import { type ApolloCache, type ApolloError, gql } from '@apollo/client/core';
import { useMutation } from '@apollo/client/react';
import { useRef } from 'react';
import { findCachedEvents, SENT_ONCE, withRequestId } from '@/client/graphql';
import { ReactEvent, type ReactEventWithStatusInput } from '@/client/graphql/documents';
import { isTransportFailure } from '@/client/http';
import {
  AskedAnewError,
  type InvitedHours,
  OutdatedChangeError,
  refetchActiveEvents,
  refetchActiveQueries,
  refuseOutdatedAnswer,
  toSeriesAnswer,
} from '@/client/models';
import { AttendeeStatus, RecurrenceRange } from '@/config';
import { sendInTurn } from '@/foundation/async';
import { isNetworkError } from '@/foundation/errors';
import { getOrCreate, noop } from '@/foundation/functions';
import { getMember } from '@/foundation/guards';
import { keepInHand } from '@/offline';
import { markOnlineOnly } from '@/offline/backend/operations';
import type { ShownTimes } from '@/offline/moved-events';
import { checkNamed } from '../event-changes/check-named';
import { isOneOf } from '../event-changes/is-one-of';
import { sendPatiently } from '../event-changes/send-patiently';
import { fetchNewestTime } from '../events/fetch-newest-time';

export interface ReactionOptions {
  recurrenceRange?: RecurrenceRange | null;
  /** Goes with a refusal only. */
  comment?: string | null;
  /**
   * True by default. A refusal always fetches them, since it takes the event out of the views, and so does an answer for
   * other times of a series, which show it too.
   */
  isRefetchEvents?: boolean;
  /** What the invitation was to when the person answered. */
  hours?: InvitedHours | null;
  /** Under which `keep` has written it down. */
  requestId?: string | undefined;
}

export type Reaction = (options?: ReactionOptions) => Promise<unknown>;

export type KeepReaction = (
  status: AttendeeStatus,
  options: ReactionOptions & { requestId: string },
  work: () => Promise<void>,
) => Promise<void>;

interface Invitation {
  uid: string;
  calendar: string;
  recurrenceID?: string | null;
}

interface EventReaction {
  accept: Reaction;
  decline: Reaction;
  maybe: Reaction;
  /** As the screens show them. */
  readHours: () => InvitedHours | null;
  /** Sees to it that the answer is given even if the page ends before the work does. */
  keep: KeepReaction;
  loading: boolean;
  error: ApolloError | undefined;
}

type Answer = Omit<ReactEventWithStatusInput, 'uid' | 'calendar' | 'recurrenceID'>;

const HOURS = gql`
  fragment InvitedHours on Event {
    from
    to
    isOrganizer
  }
`;

const toEntry = ({ uid, calendar, recurrenceID }: Invitation) => ({
  __typename: 'Event',
  uid,
  recurrenceID,
  calendar: { uid: calendar },
});

const toInput = ({ uid, calendar, recurrenceID }: Invitation, answer: Answer) => ({
  uid,
  calendar,
  recurrenceID,
  // Left to itself, the server replaces the person's own reminders by those of the calendar.
  setDefaultReminders: false,
  ...answer,
});

/** A hotel's login page has answered for the server: the device keeps what is sent now, and asks again before it goes. */
function skipForeignPage(failure: unknown): undefined {
  if (isNetworkError(failure) || !isTransportFailure(failure)) throw failure;
}

function listShownTimes(cache: ApolloCache<unknown>): ShownTimes {
  const shown = new Map<string, number[]>();
  findCachedEvents(cache, (event, readField) => {
    const [uid, recurrenceID] = [readField<string>('uid', event), readField<string>('recurrenceID', event)];
    if (uid) getOrCreate(shown, uid, () => []).push(Date.parse(recurrenceID ?? ''));
    return false;
  });
  return shown;
}

/** Where the invitation is, is asked when the answer is sent: it may be moved while that waits. */
export function useEventReaction(getInvitation: () => Invitation): EventReaction {
  const [mutate, { loading, error, client }] = useMutation(ReactEvent);
  // A refusal takes the event out of the views. Whoever changes their mind wants it back there.
  const isRefused = useRef(false);
  const send = (answer: Answer, options: ReactionOptions) => {
    const madeAt = Date.now();
    const shown = listShownTimes(client.cache);
    return sendInTurn(getInvitation().uid, async () => {
      let isSent = false;
      const noteSent = () => {
        isSent = true;
      };
      try {
        const result = await sendPatiently(
          () => sendNow(answer, { ...options, madeAt }, noteSent),
          () => isSent,
        );
        const given = { input: toInput(getInvitation(), answer) };
        const answered = result.data?.reactEvent?.uid;
        void sendInTurn(given.input.uid, async () => {
          const { answerNewParts } = await import('./answer-new-parts');
          await answerNewParts(client, given, { shown, answered });
        }).catch(noop);
        return result;
      } catch (failure) {
        // It may have arrived. Only the server knows which answer stands.
        const isRenewed = refetchActiveQueries(client, ['FetchEvent', 'FetchEvents', 'FetchInbox']).catch(
          noop,
        );
        // Offline mode looks at the hours once more. The client wraps what its links say.
        const cause = getMember(failure, 'networkError');
        const refusal = cause instanceof OutdatedChangeError ? cause : failure;
        if (refusal instanceof AskedAnewError && refusal.holdsForSeries) {
          // Once that is answered, the list of invitations would come without the moved time.
          await isRenewed;
          await answerSeries(answer);
        }
        throw refusal;
      }
    });
  };

  async function answerSeries(answer: Answer) {
    const variables = toSeriesAnswer({ input: toInput(getInvitation(), answer) });
    // The device's copy need not know yet which time was moved, and would take that for answered.
    await mutate({ variables: markOnlineOnly(variables) });
    refetchActiveEvents(client);
  }

  async function sendNow(
    answer: Answer,
    { isRefetchEvents = true, hours, requestId, madeAt }: ReactionOptions & { madeAt: number },
    onSend: () => void,
  ) {
    const invitation = getInvitation();
    const { uid, calendar, recurrenceID } = invitation;
    // The server would take it for whatever hours the organizer has chosen by now.
    const newest = hours ? await fetchNewestTime(client, invitation).catch(skipForeignPage) : undefined;
    const named = newest?.recurrenceID ? newest : invitation;
    // One that waits for the network needs the hours; the server does not.
    const given = {
      input: toInput({ uid: named.uid, calendar, recurrenceID: named.recurrenceID }, answer),
      hours,
    };
    // Then the newest is its series.
    const isTimeGone = newest && recurrenceID && !newest.recurrenceID;
    const variables = isTimeGone
      ? (await import('@/offline/moved-events')).followAnswer(given, newest)
      : given;
    refuseOutdatedAnswer(variables, newest);
    onSend();
    const result = await mutate({
      variables,
      context: { ...SENT_ONCE, madeAt, ...(requestId && withRequestId(requestId)) },
      // What comes back may be the series, while the screens show its times.
      update: (cache, { data }) => {
        const recurrenceRange = answer.recurrenceRange ?? RecurrenceRange.ALL;
        const isMeant = isOneOf({ uid, calendar, recurrenceID, recurrenceRange });
        // Without a range the server goes on asking for single times that were moved.
        const times = findCachedEvents(cache, (event, readField) => {
          const [from, usual] = ['from', 'recurrenceID'].map((end) =>
            Date.parse(readField(end, event) ?? ''),
          );
          return isMeant(event, readField) && (Boolean(answer.recurrenceRange) || from === usual);
        });
        const status = data?.reactEvent?.status;
        if (status)
          for (const time of [toEntry(invitation), ...times])
            cache.modify({ id: cache.identify(time), fields: { status: () => status } });
      },
    });
    checkNamed(result.data?.reactEvent);
    void refetchActiveQueries(client, ['FetchHasInboxEvents', 'FetchHasInboxEventsWithEvents']).catch(noop);
    const isForOthers = Boolean(recurrenceID) && answer.recurrenceRange !== RecurrenceRange.ONE;
    if (isRefetchEvents || isForOthers || named.uid !== uid) refetchActiveEvents(client);
    return result;
  }

  const attend =
    (status: AttendeeStatus): Reaction =>
    ({ recurrenceRange = null, ...options } = {}) => {
      if (isRefused.current) options.isRefetchEvents = true;
      return send({ status, comment: null, recurrenceRange }, options);
    };
  const decline: Reaction = async ({ recurrenceRange = null, comment, hours, requestId } = {}) => {
    isRefused.current = true;
    const result = await send(
      { status: AttendeeStatus.DECLINED, comment, recurrenceRange },
      { hours, requestId },
    );
    void import('./tell-declined').then(
      ({ tellDeclined }) => tellDeclined(client, getInvitation(), recurrenceRange),
      noop,
    );
    return result;
  };
  const keep: KeepReaction = (status, { recurrenceRange = null, comment = null, hours, requestId }, work) => {
    const input = toInput(getInvitation(), { status, comment, recurrenceRange });
    return keepInHand(requestId, () => ({ mutation: ReactEvent, variables: { input, hours } }), work);
  };
  return {
    accept: attend(AttendeeStatus.ACCEPTED),
    maybe: attend(AttendeeStatus.TENTATIVE),
    decline,
    keep,
    readHours: () =>
      client.readFragment({ id: client.cache.identify(toEntry(getInvitation())), fragment: HOURS }),
    loading,
    error,
  };
}
