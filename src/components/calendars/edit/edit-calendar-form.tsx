import { omit } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import { useRef, useState } from 'react';
import {
  ATTENDEE_NOT_FOUND_MESSAGE,
  canDeleteCalendar,
  getCalDavPrincipalUrl,
  getFailedAttendees,
  type SingleCalendar,
  showCalendarSaveError,
  toCalendarInput,
  useCurrentUser,
  useSaveCalendar,
} from '@/client/models';
import { singleFlight } from '@/foundation/async';
import { toError } from '@/foundation/errors';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { useWhileMounted } from '@/ui/screen';
import { startAttempt } from '@/ui/toasts';
import { CalendarForm } from '../form/calendar-form';
import { type CalendarFormState, pickFormState, useCalendarFormModel } from '../form/calendar-form-model';
import { useCalendarFormRadars } from '../form/use-calendar-form-radars';
import { EditCalendarFormFooter } from './edit-calendar-form-footer';
import { getEditSections } from './get-edit-sections';
import { useCalendarDeletion } from './use-calendar-deletion';
import { usePointPublicSharing } from './use-point-public-sharing';

interface SentCalendars {
  oldCalendar: CalendarFormState;
  /** What may have arrived since. */
  unanswered: readonly CalendarFormState[];
}

function listFieldsToSave(oldCalendars: readonly CalendarFormState[], newCalendar: CalendarFormState) {
  const fields = Object.keys(newCalendar) as (keyof CalendarFormState)[];
  return fields.filter((field) => oldCalendars.some((old) => !isEqual(old[field], newCalendar[field])));
}

export function EditCalendarForm({ calendar, onClose }: { calendar: SingleCalendar; onClose: () => void }) {
  const { uid, type } = calendar;
  const { user } = useCurrentUser();
  // As this form has loaded or last saved it: one that is fetched meanwhile must not undo what has been typed.
  const [loadedCalendar] = useState(() => pickFormState(toCalendarInput(calendar, user)));
  // A save that is tried again from its toast has outlived the form, and its state.
  const sent = useRef<SentCalendars>({ oldCalendar: loadedCalendar, unanswered: [] });
  const overtakenFields = useRef<ReadonlySet<keyof CalendarFormState>>(new Set());
  const form = useCalendarFormModel(loadedCalendar);
  const prefix = `edit_calendar_${type.toLowerCase()}`;
  const radars = useCalendarFormRadars(prefix, type);
  const [isValid, setIsValid] = useState(true);
  const close = useWhileMounted(onClose);
  const visit = useVisit();
  const { updateCalendar, loading: isSaving } = useSaveCalendar();
  const { askToDelete, isDeleting } = useCalendarDeletion(calendar, close);
  usePointPublicSharing(calendar);

  const saveForm = useLatestCallback(async (): Promise<void> => {
    if (!isValid) return;
    AppLogger.get().info('[EditCalendarFormRaw#onCalendarUpdate] ui event', {
      event_UI: 'click calendar update',
    });
    const newCalendar = form.formState;
    const { oldCalendar, unanswered } = sent.current;
    // When the form has been left, this is a retry.
    if (visit.isShown()) {
      const changed = listFieldsToSave([oldCalendar, ...unanswered], newCalendar);
      overtakenFields.current = startAttempt(changed, { uid });
    }
    const overtaken = [...overtakenFields.current];
    await updateCalendar({
      uid,
      type,
      oldCalendar: omit(oldCalendar, overtaken),
      unanswered: unanswered.map((calendar) => omit(calendar, overtaken)),
      newCalendar: omit(newCalendar, overtaken),
    }).then(
      () => {
        getVexor().send(`${prefix}_success`);
        close();
      },
      (error: unknown) => {
        showCalendarSaveError(error, () => void save(), { stays: !visit.isShown() });
        const isAboutAttendees = toError(error).message.startsWith(ATTENDEE_NOT_FOUND_MESSAGE);
        getVexor().send(isAboutAttendees ? `${prefix}_error_attendees` : `${prefix}_error`);

        const failed = new Set(getFailedAttendees(error).map(({ email }) => email));
        // All the rest is saved by now. Should the user take it back, that is a change to send.
        const attendees = newCalendar.attendees.filter((entry) => !failed.has(entry.user.email));
        sent.current =
          failed.size === 0
            ? { oldCalendar, unanswered: [...unanswered, newCalendar] }
            : { oldCalendar: { ...newCalendar, attendees }, unanswered: [] };
      },
    );
  });
  // One at a time, also from the button of a toast, which outlives the page.
  const [save] = useState(() => singleFlight(saveForm));

  return (
    <CalendarForm
      {...form}
      isSaving={isSaving}
      {...getEditSections(calendar, form.formState)}
      sharedCalendar={{ uid, sharingToken: calendar.sharingToken?.token ?? '' }}
      radars={radars}
      calDavLink={getCalDavPrincipalUrl(user.email, uid)}
      onChangeValidState={setIsValid}
      footer={
        <EditCalendarFormFooter
          isSaving={isSaving}
          isDeleting={isDeleting}
          isValid={isValid}
          canDelete={canDeleteCalendar(user, calendar)}
          onSave={() => void save()}
          onDelete={askToDelete}
          onClose={onClose}
        />
      }
    />
  );
}
