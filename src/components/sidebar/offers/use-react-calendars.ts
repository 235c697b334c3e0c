/*
 * Answers a set of offered calendars with one GraphQL mutation that holds an aliased field per
 * uid. A uid's index in the list names its field, so the same list builds the mutation and is
 * matched with the refusals. A listener registered before the request tells the user of refusals.
 * Once the answer is in, the hook unhides what was accepted, starts a refetch and, when offline,
 * announces that the events will come later.
 */
import { type FetchResult, gql } from '@apollo/client/core';
import { useApolloClient } from '@apollo/client/react';
import { difference } from 'es-toolkit';
import { useCallback } from 'react';
import { onQueriesUpdated } from '@/client/graphql';
import {
  invitationAnswerErrors,
  NO_ACCESS,
  refetchActiveQueries,
  showRequestError,
  toEnumLiteral,
  toStringLiteral,
} from '@/client/models';
import { selectIsOffline } from '@/client/network';
import { CalendarReactionStatus } from '@/config';
import { noop } from '@/foundation/functions';
import { getMember } from '@/foundation/guards';
import { formatMessage, type Message, pluralize } from '@/foundation/messages';
import { showCalendar } from '@/ui/state';
import { notifyStack } from '@/ui/toasts';
import { findRefused, getReactionField } from './find-refused';
import { messages } from './offline-messages';

/**
 * Stands both in the mutation's text and in the listener's filter; the two must agree, or the
 * listener misses the answer.
 */
const OPERATION_NAME = 'ReactCalendarMutation';
const AFFECTED_QUERIES = ['CalendarsListQuery', 'CalendarsQuery', 'FetchEvents'];

interface CalendarsReaction {
  /** Uids. */
  calendars: ReadonlySet<string>;
  status: CalendarReactionStatus;
}

/** By `getReactionField`; null for a calendar that failed. */
type Answer = FetchResult<Record<string, { uid: string } | null>>;

/** Answers offered calendars at once. Failures of single ones come back in the answer's errors. */
export function useReactCalendars(): (reaction: CalendarsReaction) => Promise<Answer> {
  const client = useApolloClient();
  return useCallback(
    async ({ calendars, status }) => {
      const uids = [...calendars];
      const isAccepting = status === CalendarReactionStatus.ACCEPT;
      const refetch = () => void refetchActiveQueries(client, AFFECTED_QUERIES).catch(noop);
      // An empty object made anew for each call. The listener compares it by reference, so two
      // reactions under way at once do not take each other's answers.
      const reaction = {};
      onQueriesUpdated(
        [OPERATION_NAME],
        ({ reason: { response, operation } }) => {
          // An answer given from local data knows nothing of the new calendars' events.
          if (response.state === 'fulfilled') refetch();
          const isRefused = response.state === 'error';
          if (!isRefused && !(isAccepting && findGone(response.data).length > 0)) return;
          // Or offline mode would tell the same once more.
          operation.setContext({ isRefusalTold: true });
          showRequestError(invitationAnswerErrors, isRefused ? response.data : new Error(NO_ACCESS));
        },
        (operation) => operation.getContext().reaction === reaction,
      );
      // With `all`, errors of single calendars arrive beside the data instead of rejecting the
      // promise. A request that does reject skips every step below and leaves the error to the
      // caller.
      const given: Answer = await client.mutate({
        mutation: gql(buildMutation(uids, status)),
        errorPolicy: 'all',
        context: { reaction },
      });
      const answer = isAccepting ? refuseGone(given) : given;
      // Uids that were not refused: of `a` and `b` with `a` refused, `b` is left.
      const answered = difference(uids, findRefused(uids, answer));
      // One that was hidden before it was left would come back unseen.
      if (isAccepting) for (const uid of answered) void showCalendar({ uid });
      // Not awaited, and its failure is swallowed, so a slow or failed refetch neither delays nor
      // spoils the answer.
      refetch();
      if (selectIsOffline() && isAccepting) tellOfLaterEvents(answered.length);
      return answer;
    },
    [client],
  );
}

/** The server does not refuse to accept a calendar that is gone by now: it names none. Gives their fields. */
function findGone(answer: unknown): string[] {
  // An answer without data gives an empty list here, not an exception.
  const calendars = Object.entries(getMember(answer, 'data') ?? {});
  // `{ reactCalendar0: null, reactCalendar1: { uid } }` gives `['reactCalendar0']`.
  return calendars.flatMap(([field, calendar]) => (calendar ? [] : field));
}

function refuseGone(answer: Answer): Answer {
  const gone = findGone(answer);
  // An answer that already has errors is returned as it came, so a failed calendar is not reported
  // twice.
  if (answer.errors?.length || gone.length === 0) return answer;
  return { ...answer, errors: gone.map((field) => ({ message: NO_ACCESS, path: [field] })) };
}

function buildMutation(uids: readonly string[], status: CalendarReactionStatus): string {
  // GraphQL does not let one field appear twice with different arguments under the same name,
  // hence an alias per position.
  const fields = uids.map(
    (uid, position) =>
      `${getReactionField(position)}: reactCalendar(input: { uid: ${toStringLiteral(uid)}, status: ${toEnumLiteral(status)} }) { uid }`,
  );
  return `mutation ${OPERATION_NAME} { ${fields.join(' ')} }`;
}

function tellOfLaterEvents(calendarsCount: number): void {
  // With every calendar refused there is nothing to announce.
  if (calendarsCount === 0) return;
  const pick = (one: Message, several: Message) =>
    pluralize(calendarsCount, formatMessage(one), formatMessage(several), formatMessage(several));
  notifyStack.showSuccess({
    comment: formatMessage(messages.addedOffline, {
      added: pick(messages.addedOne, messages.addedSeveral),
      from: pick(messages.fromOne, messages.fromSeveral),
    }),
    closable: true,
  });
}
