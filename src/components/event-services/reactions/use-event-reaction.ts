import type { ApolloError } from '@apollo/client/core';
import { useMutation } from '@apollo/client/react';
import { useRef } from 'react';
import { findCachedEvents } from '@/client/graphql';
import { ReactEvent, type ReactEventWithStatusInput } from '@/client/graphql/documents';
import { refetchActiveEvents, refetchActiveQueries } from '@/client/models';
import { AttendeeStatus, RecurrenceRange } from '@/config';
import { sendInTurn } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { checkNamed } from '../event-changes/check-named';
import { isOneOf } from '../event-changes/is-one-of';

export interface ReactionOptions {
  recurrenceRange?: RecurrenceRange | null;
  /** Goes with a refusal only. */
  comment?: string | null;
  /**
   * True by default. A refusal always fetches them, since it takes the event out of the views, and so does an answer for
   * other times of a series, which show it too.
   */
  isRefetchEvents?: boolean;
}

export type Reaction = (options?: ReactionOptions) => Promise<unknown>;

interface Invitation {
  uid: string;
  calendar: string;
  recurrenceID?: string | null;
}

interface EventReaction {
  accept: Reaction;
  decline: Reaction;
  maybe: Reaction;
  loading: boolean;
  error: ApolloError | undefined;
}

type Answer = Omit<ReactEventWithStatusInput, 'uid' | 'calendar' | 'recurrenceID'>;

/** Where the invitation is, is asked when the answer is sent: it may be moved while that waits. */
export function useEventReaction(getInvitation: () => Invitation): EventReaction {
  const [mutate, { loading, error, client }] = useMutation(ReactEvent);
  // A refusal takes the event out of the views. Whoever changes their mind wants it back there.
  const isRefused = useRef(false);
  const send = (answer: Answer, isRefetchEvents: boolean) =>
    sendInTurn(getInvitation().uid, () => sendNow(answer, isRefetchEvents)).catch((failure: unknown) => {
      // It may have arrived. Only the server knows which answer stands.
      void refetchActiveQueries(client, ['FetchEvent', 'FetchEvents']).catch(noop);
      throw failure;
    });

  async function sendNow(answer: Answer, isRefetchEvents: boolean) {
    const { uid, calendar, recurrenceID } = getInvitation();
    // Left to itself, the server replaces the person's own reminders by those of the calendar.
    const input = { uid, calendar, recurrenceID, setDefaultReminders: false, ...answer };
    const result = await mutate({
      variables: { input },
      // What comes back may be the series, while the screens show its times.
      update: (cache, { data }) => {
        const event = { __typename: 'Event', uid, recurrenceID, calendar: { uid: calendar } };
        const recurrenceRange = answer.recurrenceRange ?? RecurrenceRange.ALL;
        const times = findCachedEvents(cache, isOneOf({ uid, calendar, recurrenceID, recurrenceRange }));
        const status = data?.reactEvent?.status;
        if (status)
          for (const time of [event, ...times])
            cache.modify({ id: cache.identify(time), fields: { status: () => status } });
      },
    });
    checkNamed(result.data?.reactEvent);
    void refetchActiveQueries(client, ['FetchHasInboxEvents', 'FetchHasInboxEventsWithEvents']).catch(noop);
    const isForOthers = Boolean(recurrenceID) && answer.recurrenceRange !== RecurrenceRange.ONE;
    if (isRefetchEvents || isForOthers) refetchActiveEvents(client);
    return result;
  }

  const attend =
    (status: AttendeeStatus): Reaction =>
    ({ recurrenceRange = null, isRefetchEvents = true } = {}) =>
      send({ status, comment: null, recurrenceRange }, isRefetchEvents || isRefused.current);
  const decline: Reaction = ({ recurrenceRange = null, comment } = {}) => {
    isRefused.current = true;
    return send({ status: AttendeeStatus.DECLINED, comment, recurrenceRange }, true);
  };
  return {
    accept: attend(AttendeeStatus.ACCEPTED),
    maybe: attend(AttendeeStatus.TENTATIVE),
    decline,
    loading,
    error,
  };
}
