import { useApolloClient } from '@apollo/client';
import { mapValues } from 'es-toolkit';
import { useEffect, useRef } from 'react';
import { type DetailedCalendar, learnUserTimezone } from '@/client/models';
import { getCalendarFill } from '@/components/event-form';
import type { EventEdit, EventFormState } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { NEW_TASKS_CALENDAR_UID } from '@/config';
import { noop } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { EFormRadarNames, ERadarTFeatures, getVexor } from '@/telemetry/radar';
import { selectConfroomOverlaps, selectUserTimezone } from '@/ui/state';
import { notifyStack } from '@/ui/toasts';
import { mayLeaveScreen } from '../drafts/leave-draft-form';
import { useDraftHelpers } from '../drafts/use-draft-helpers';
import { holdHours } from '../keep-hours';
import { CalendarGoneError } from './calendar-gone';
import type { CreateFormMetrics } from './create-statistics';

type RequestCode = typeof import('./request-code');

/** Once it has come. */
let requestCode: RequestCode | undefined;

async function loadRequestCode() {
  requestCode = await import('./request-code');
  return requestCode;
}

interface CreateEventOptions {
  metrics: CreateFormMetrics;
  /** Ends when the form has closed. */
  onSuccess: (state: EventFormState) => Promise<void>;
  /** Gives the toast that tells of it, if one does. */
  onError: (error: unknown, retry: () => void) => number | undefined;
}

/** Makes an event of what the form holds at the time of the call. It goes on when the form has been left. */
export function useCreateEvent({ metrics, onSuccess, onError }: CreateEventOptions) {
  const client = useApolloClient();
  const visit = useVisit();
  const { openEvent, setCurrentFormState, source, setIsDisabled, setForceSubmit } = useEventFormState();
  const sender = useRef<ReturnType<RequestCode['createEventSender']>>(null);
  const tasksCalendar = useRef<ReturnType<RequestCode['provideTasksCalendar']>>(null);
  // A page without a network may have no way to it later.
  useEffect(() => void loadRequestCode().catch(noop), []);
  const { keepAttempts } = useDraftHelpers();
  // The form's own guard knows nothing of the retry button of a toast. After a success it stays up: there is nothing more to make.
  const isTaken = useRef(false);
  const toast = useRef<number>(undefined);
  const hideError = () => notifyStack.removeNotify(toast.current);

  const getSender = (code: RequestCode, { unansweredAttempts: initial }: EventFormState) => {
    sender.current ??= code.createEventSender(client, {
      initial,
      onAttempts: (unansweredAttempts) => setCurrentFormState((state) => ({ ...state, unansweredAttempts })),
      onExpected: keepAttempts,
      onTakenOver: hideError,
    });
    return sender.current;
  };

  const create: (failed?: () => EventEdit) => Promise<void> = useLatestCallback(async (failed) => {
    if (isTaken.current) return;
    isTaken.current = true;
    // What it says of the last attempt is no longer so, and this one may have to say it again.
    hideError();
    setIsDisabled(true);
    let getEdit = failed ?? openEvent.getEdit;
    // It would end with its web view, also where the person had nothing to change.
    const release = mayLeaveScreen() ? visit.holdUnsaved() : noop;
    const takeCalendar = (calendar: DetailedCalendar) => {
      const move = (state: EventFormState) => ({
        ...state,
        calendar,
        ...getCalendarFill({ mode: 'create', state, calendar }),
      });
      openEvent.restate(move);
      getEdit = holdHours(mapValues(getEdit(), move));
    };
    const lacksCalendar = () => !getEdit().shown.calendar.uid;
    try {
      // What is there already is not waited for: the page may end with the tap, and by then the event has to be written down.
      const code = requestCode ?? (await loadRequestCode());
      // A draft can be saved before the account is known.
      if (!selectUserTimezone() && code.needsUserTimezone(getEdit().shown)) await learnUserTimezone(client);
      // It could not be had so far, and without it the event would have no reminders.
      const found = lacksCalendar() ? await code.learnCalendar(client) : undefined;
      if (found && lacksCalendar()) takeCalendar(found);
      getEdit = holdHours(getEdit());
      const { shown } = getEdit();
      tasksCalendar.current ??= code.provideTasksCalendar(client);
      const isNew = shown.calendar.uid === NEW_TASKS_CALENDAR_UID;
      const calendar = isNew ? await tasksCalendar.current(shown.calendar) : shown.calendar;
      // Whoever has left the form may have another one open.
      const overlaps = visit.isShown() ? selectConfroomOverlaps() : undefined;
      const getSent = () => ({ ...getEdit().shown, calendar });
      const created = await code.sendNewEvent(client, getSender(code, shown), getSent);
      if (!created) return;
      code.reportCreated(created, metrics);
      if (shown.confrooms?.length)
        code.noteBooking({ uid: created.uid, calendar: calendar.uid, recurrenceID: null }, overlaps);
    } catch (error) {
      if (error instanceof CalendarGoneError) takeCalendar(error.calendar);
      isTaken.current = false;
      setIsDisabled(false);
      // What has been done since may still be on its way, such as a file. Who has left the page has given it up.
      toast.current = onError(error, () => (visit.isShown() ? setForceSubmit(true) : void create(getEdit)));
      if (source)
        getVexor().sendImmediately(EFormRadarNames.rejectForm(ERadarTFeatures.CREATE_FORM), { i: source });
      return;
    } finally {
      release();
    }
    openEvent.markSaved(getEdit());
    await onSuccess(getEdit().shown);
    await requestCode?.checkNotedBooking();
  });

  /** For a save that still waits for its rooms. */
  const keepEvent = useLatestCallback((checked: Promise<void>) => {
    const shown = openEvent.getShown();
    // Whoever goes back meanwhile is asked, also about a draft that nobody has touched.
    void checked.finally(visit.holdUnsaved());
    requestCode?.keepNewEvent(getSender(requestCode, shown), shown, checked);
  });

  return { createEvent: () => create(), keepEvent };
}
