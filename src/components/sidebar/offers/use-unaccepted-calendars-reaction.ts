/*
 * Keeps the ticks on the offered calendars and sends the answer for the selected ones. `react`
 * checks that nothing is under way and that something is selected, then `send` passes the choice
 * to `useReactCalendars` and splits the result into answered and refused. Refusals and failed
 * requests end in a toast whose retry goes through `send` again. `pendingStatus` is shared by
 * these paths and keeps a second answer from starting while one is shown as pending.
 */
import { ApolloError } from '@apollo/client/core';
import { useState } from 'react';
import { invitationAnswerErrors, type ListedCalendar, showRequestError } from '@/client/models';
import { CalendarReactionStatus } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { useLatestCallback } from '@/foundation/state/react';
import { NOTIFY_ERROR_TEST_IDS, notifyStack } from '@/ui/toasts';
import { messages } from '../messages';
import { findRefused } from './find-refused';
import { countAnsweredOffers } from './offer-statistics';
import { useReactCalendars } from './use-react-calendars';

function askForSelection(status: CalendarReactionStatus): void {
  const reaction = formatMessage(
    status === CalendarReactionStatus.ACCEPT ? messages.toAccept : messages.toDecline,
  );
  notifyStack.showError({
    error: formatMessage(messages.selectCalendar, { reaction }),
    testId: NOTIFY_ERROR_TEST_IDS.ReactionSelectCalendarError,
    withButton: false,
  });
}

/** Which of the offered calendars are ticked, and the answer to them. */
export function useUnacceptedCalendarsReaction(calendars: readonly ListedCalendar[]) {
  const reactCalendars = useReactCalendars();
  const [pendingStatus, setPendingStatus] = useState<CalendarReactionStatus | null>(null);

  // Ticks hold for one list of offers; a refetch that brings the same ones keeps them.
  const offers = calendars.map(({ uid }) => uid).join();
  const [ticks, setTicks] = useState<{ offers: string; uids: readonly string[] }>({ offers, uids: [] });
  // Set during render, so React renders again with empty ticks before it shows anything. The
  // comparison stops the loop, as the new state carries the current `offers`.
  if (ticks.offers !== offers) setTicks({ offers, uids: [] });
  // A lone offer counts as selected without a tick, and toggling it does not change that.
  const selected = calendars.filter(({ uid }) => calendars.length === 1 || ticks.uids.includes(uid));

  function toggle(uid: string): void {
    const { uids } = ticks;
    setTicks({ offers, uids: uids.includes(uid) ? uids.filter((other) => other !== uid) : [...uids, uid] });
  }

  async function send(chosen: readonly ListedCalendar[], status: CalendarReactionStatus): Promise<void> {
    setPendingStatus(status);
    try {
      const answer = await reactCalendars({ calendars: new Set(chosen.map(({ uid }) => uid)), status });
      // `chosen` has the order in which its uids were sent; refusals are matched against that same
      // list.
      const refused = findRefused(chosen, answer);
      countAnsweredOffers(
        chosen.filter((calendar) => !refused.includes(calendar)),
        status,
      );
      // Some calendars may have gone through: of three with one refused, two are counted above and
      // the retry is offered for the third alone.
      if (refused.length > 0) {
        showRequestError(invitationAnswerErrors, new ApolloError({ graphQLErrors: answer.errors }), () =>
          retry(refused, status),
        );
      }
    } catch (error) {
      // The call as a whole failed, so the retry takes the full choice.
      showRequestError(invitationAnswerErrors, error, () => retry(chosen, status));
    }
    // Reached after a caught error too; otherwise the pending status would block further answers.
    setPendingStatus(null);
  }

  /** The toast outlives another answer that has been given since. */
  const retry = useLatestCallback((chosen: readonly ListedCalendar[], status: CalendarReactionStatus) => {
    // Drops calendars that are no longer offered: a toast for `a` and `b` over a list of `b` and
    // `c` sends `b` only.
    const open = chosen.filter(({ uid }) => calendars.some((calendar) => calendar.uid === uid));
    if (!pendingStatus && open.length > 0) void send(open, status);
  });

  function react(status: CalendarReactionStatus): void {
    if (pendingStatus) return;
    if (selected.length === 0) askForSelection(status);
    else void send(selected, status);
  }

  return { selectedUids: selected.map(({ uid }) => uid), pendingStatus, toggle, react };
}
