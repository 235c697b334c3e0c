import { useMemo } from 'react';
import type { CalendarEntry } from '@/booking';
import type { EventFormState } from '@/components/form-model';
import { useEventFormState, VIRTUAL_EVENT_UID } from '@/components/services';
import { toIsoString } from '@/foundation/dates';

/** Nothing for an event that is not saved yet. */
function toConfroomsEventRef(
  uid: string,
  calendarUid: string,
  organizerEmail: string | undefined,
  recurrenceID: string | null,
): CalendarEntry | undefined {
  if (!uid || uid === VIRTUAL_EVENT_UID) return undefined;
  const recurrenceId = recurrenceID ? toIsoString(recurrenceID) : undefined;
  return { calendarUid, eventUid: uid, ownerEmail: organizerEmail ?? '', recurrenceId };
}

/** Of the event as it is saved: under a calendar that was only just chosen, it would seem to have no rooms. */
export const getConfroomsEventRef = ({ uid, calendar, organizer, recurrenceID }: EventFormState) =>
  toConfroomsEventRef(uid, calendar.uid, organizer.email, recurrenceID);

export function useConfroomsEventRef(): CalendarEntry | undefined {
  const { uid, calendar, organizer, recurrenceID } = useEventFormState().initialFormState;
  return useMemo(
    () => toConfroomsEventRef(uid, calendar.uid, organizer.email, recurrenceID),
    [uid, calendar.uid, organizer.email, recurrenceID],
  );
}

/** A new event, or a series split off from another, whose answer was lost. */
export function useUnansweredEventRef(): CalendarEntry | undefined {
  const { openEvent, initialFormState, currentFormState } = useEventFormState();
  const { unansweredAttempts, organizer } = currentFormState;
  const attempt = unansweredAttempts?.[0];
  const uid = openEvent.unansweredUid ?? attempt?.uid ?? '';
  const calendar = attempt?.calendar ?? initialFormState.calendar.uid;
  return useMemo(
    () => toConfroomsEventRef(uid, calendar, organizer.email, null),
    [uid, calendar, organizer.email],
  );
}
