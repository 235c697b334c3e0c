/*
 * Tells the user about meeting rooms that are taken, in two places: a message for the chosen range
 * of a series, and a check before the organizer is changed. Both read the shared rooms state and
 * take their wording and counts from the errors module. Without the calendar's own room planner
 * the message is null and the check lets the change through.
 */
import { ConfroomStatus } from '@/booking/confroom-status';
import { RecurrenceRange } from '@/config';
import { CONFROOMS_USING_CALENDAR_FORM } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { useGlobalState, useLatestCallback } from '@/foundation/state/react';
import { type ConfroomsState, confroomsState } from '@/ui/state';
import { notifyStack } from '@/ui/toasts';
import {
  countBusyConfrooms,
  describeBusyConfrooms,
  ErrorVariant,
  useConfroomsFormError,
} from './confrooms-errors';
import { messages } from './messages';

/**
 * Counts rooms, not dates. With overlaps on 10 and 17 May, a busy room counts for an occurrence
 * that starts on 10 May at that very moment, but not for one on 24 May.
 */
function countTakenAtStart({ confrooms = {}, confroomOverlaps, eventFrom }: ConfroomsState): number {
  return Object.keys(confrooms).filter((id) => {
    // Object keys are strings while the overlaps are looked up by number. A room with no record
    // there is taken as free.
    const { status = ConfroomStatus.FREE, overlaps = [] } = confroomOverlaps?.[Number(id)] ?? {};
    return (
      status !== ConfroomStatus.FREE && overlaps.some((start) => start.getTime() === eventFrom?.getTime())
    );
  }).length;
}

/** A series does without its taken dates; a single occurrence on such a date cannot. */
export function useBusyConfroomsMessage(range: RecurrenceRange): string | null {
  // The subscription is also what refreshes the series count, since countBusyConfrooms reads the
  // state by itself. It stands before the early return because hooks must run on every render.
  const [state] = useGlobalState(confroomsState);
  if (!CONFROOMS_USING_CALENDAR_FORM || !state.eventFrom) return null;
  return describeBusyConfrooms(
    range === RecurrenceRange.ONE ? countTakenAtStart(state) : countBusyConfrooms(),
  );
}

/** The check answers true, and says why in a toast, when the rooms forbid another organizer. */
export function useChangeOrganizerConfroomsCheck(): () => boolean {
  const formError = useConfroomsFormError();
  return useLatestCallback(() => {
    if (!formError) return false;
    // Counted at the moment of the call. An error of loading, or no busy room left by now, gives 0
    // and leads to the general message instead of a request to remove rooms.
    const busyCount = formError.variant === ErrorVariant.BUSY ? countBusyConfrooms() : 0;
    const busyConfroom = formatMessage(busyCount === 1 ? messages.busyConfroom : messages.busyConfrooms);
    notifyStack.showError({
      withButton: false,
      ...(busyCount > 0
        ? {
            error: formatMessage(messages.removeToChangeOrganizer, { busyConfroom }),
            testId: 'change-organizer-confrooms-busy-error',
          }
        : { error: formatMessage(messages.organizerNotChanged), testId: 'change-organizer-confrooms-error' }),
    });
    return true;
  });
}
