/*
 * Turns the meeting room state of the event form into what the user is told about busy rooms and
 * failed loads. One hook gives the form's error with its variant, another a text that depends on
 * the recurrence range, and the third a check that blocks a change of organizer. The check builds
 * on the form error, so it stays quiet whenever that hook returns undefined. Texts with a number
 * go through describeBusyConfrooms, which gives null for zero.
 */
import { ConfroomStatus } from '@/booking/confroom-status';
import { EventFormError, RecurrenceRange } from '@/config';
import { CONFROOMS_USING_CALENDAR_FORM } from '@/config/constants';
import { formatMessage, type Message, pluralize } from '@/foundation/messages';
import { useGlobalState, useLatestCallback } from '@/foundation/state/react';
import { type ConfroomsState, confroomsState, selectBusyConfrooms } from '@/ui/state';
import { notifyStack } from '@/ui/toasts';
import { useEventFormState } from '../form-context';
import { messages } from './messages';

const ErrorVariant = { BUSY: 0, NOT_LOADED: 1 } as const;

/**
 * The count is put in front here, so the messages carry no number: 1 with busyOne reads "1
 * переговорная занята, выберите другую".
 */
function describeBusyConfrooms(count: number): string | null {
  if (count === 0) return null;
  return `${count} ${formatMessage(pluralize<Message>(count, messages.busyOne, messages.busyFew, messages.busyMany))}`;
}

/**
 * A selector that gives nothing counts as no busy rooms.
 */
const countBusyConfrooms = () => selectBusyConfrooms()?.length ?? 0;

/** Why the rooms keep the form from being saved. */
export function useConfroomsFormError(): { error: string | null; variant: 0 | 1 } | undefined {
  const { errors } = useEventFormState();
  const [{ isRecurrenceDatesLoadingError, isConfroomOverlapsLoadingError }] = useGlobalState(confroomsState);
  // The form's own error flag decides whether there is an error at all; a failed load without it
  // gives undefined.
  if (!CONFROOMS_USING_CALENDAR_FORM || !errors[EventFormError.CONFROOMS_ERROR]) return undefined;
  // With a count of 0 the text is null, yet an object is still returned, so a caller testing the
  // result sees an error.
  if (!isRecurrenceDatesLoadingError && !isConfroomOverlapsLoadingError) {
    return { error: describeBusyConfrooms(countBusyConfrooms()), variant: ErrorVariant.BUSY };
  }
  // When both loads have failed, the text about the series wins.
  const error = formatMessage(
    isRecurrenceDatesLoadingError ? messages.seriesFailed : messages.overlapsFailed,
  );
  return { error, variant: ErrorVariant.NOT_LOADED };
}

/**
 * Counts the chosen rooms that are not free at the very start of the event. A room without an
 * overlap entry is taken as free, and without eventFrom no start can match. Times are compared as
 * numbers because two Date objects for one moment are not equal by themselves.
 */
function countTakenAtStart({ confrooms = {}, confroomOverlaps, eventFrom }: ConfroomsState): number {
  return Object.keys(confrooms).filter((id) => {
    const { status = ConfroomStatus.FREE, overlaps = [] } = confroomOverlaps?.[Number(id)] ?? {};
    return (
      status !== ConfroomStatus.FREE && overlaps.some((start) => start.getTime() === eventFrom?.getTime())
    );
  }).length;
}

/** A series does without its taken dates; a single occurrence on such a date cannot. */
export function useBusyConfroomsMessage(range: RecurrenceRange): string | null {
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
    // A failed load is given 0 on purpose, so it falls to the general text below instead of asking
    // to remove rooms.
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
