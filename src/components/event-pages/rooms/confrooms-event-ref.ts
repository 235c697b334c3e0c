import type { CalendarEntry } from '@/booking';
import { VIRTUAL_EVENT_UID } from '@/components/event-services';
import type { EventFormState } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { toIsoString } from '@/foundation/dates';
import { useMemoArg } from '@/foundation/state/react';

/**
 * Of the event as it is saved: under a calendar that was only just chosen, it would seem to have no rooms. Nothing for one
 * that is not saved yet.
 */
export function getConfroomsEventRef({
  uid,
  calendar,
  organizer,
  recurrenceID,
}: Pick<EventFormState, 'uid' | 'organizer' | 'recurrenceID'> & { calendar: { uid: string } }):
  | CalendarEntry
  | undefined {
  if (!uid || uid === VIRTUAL_EVENT_UID) return undefined;
  const recurrenceId = recurrenceID ? toIsoString(recurrenceID) : undefined;
  return { calendarUid: calendar.uid, eventUid: uid, ownerEmail: organizer.email ?? '', recurrenceId };
}

export const useConfroomsEventRef = () =>
  useMemoArg(getConfroomsEventRef(useEventFormState().initialFormState));

/** A new event, or a series split off from another, whose answer was lost. */
export function useUnansweredEventRef(): CalendarEntry | undefined {
  const { openEvent, initialFormState, currentFormState } = useEventFormState();
  const attempt = currentFormState.unansweredAttempts?.[0];
  const uid = openEvent.unansweredUid ?? attempt?.uid ?? '';
  const calendar = { uid: attempt?.calendar ?? initialFormState.calendar.uid };
  return useMemoArg(
    getConfroomsEventRef({ uid, calendar, organizer: currentFormState.organizer, recurrenceID: null }),
  );
}
