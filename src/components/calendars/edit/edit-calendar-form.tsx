/*
 * Edits an existing calendar, with a save that can outlast the form. The shared state is the
 * `CalendarEdit`: a click copies the form into `edit.kept` and submits `change`, whose `keep` sets
 * the request id that `send` then reads along with the versions to compare. The outcome is written
 * back to the same object, so a form opened later can go on from it.
 */
import { useEffect, useState } from 'react';
import { isServerAway } from '@/client/http';
import {
  ATTENDEE_NOT_FOUND_MESSAGE,
  canDeleteCalendar,
  getCalDavPrincipalUrl,
  getFailedAttendees,
  isGone,
  planCalendarSave,
  type SingleCalendar,
  showCalendarSaveError,
  toCalendarInput,
  useCurrentUser,
  useSaveCalendar,
} from '@/client/models';
import { singleFlight } from '@/foundation/async';
import { toError } from '@/foundation/errors';
import { createUuid } from '@/foundation/ids';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { keepInHand } from '@/offline';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { type Change, ChangeOver, getReach, standAside, submitChange, tellLateRefusal } from '@/ui/changes';
import { useWhileMounted } from '@/ui/screen';
import { CalendarForm } from '../form/calendar-form';
import { pickFormState, useCalendarFormModel } from '../form/calendar-form-model';
import { useCalendarFormRadars } from '../form/use-calendar-form-radars';
import { openCalendarOnce, showEdit, undoSave } from './calendar-edit';
import { EditCalendarFormFooter } from './edit-calendar-form-footer';
import { getEditSections } from './get-edit-sections';
import { useCalendarDeletion } from './use-calendar-deletion';
import { usePointPublicSharing } from './use-point-public-sharing';

/**
 * A calendar that no longer exists cannot be saved by trying again, so its error is wrapped to
 * mark the change as over.
 */
const endIfGone = (error: unknown) => (isGone(error) ? new ChangeOver(error) : error);

export function EditCalendarForm({ calendar, onClose }: { calendar: SingleCalendar; onClose: () => void }) {
  const { uid, type } = calendar;
  const { user } = useCurrentUser();
  // As this form has loaded or last saved it: one that is fetched meanwhile must not undo what has been typed.
  const [edit] = useState(() => openCalendarOnce(uid, pickFormState(toCalendarInput(calendar, user))));
  // Starts from `kept`, not `saved`: when an earlier edit is found again, its unsaved work is what
  // the user sees.
  const form = useCalendarFormModel(edit.kept);
  // A type spelled `PERSONAL` gives `edit_calendar_personal`, and a good save then reports
  // `edit_calendar_personal_success`.
  const prefix = `edit_calendar_${type.toLowerCase()}`;
  const radars = useCalendarFormRadars(prefix, type);
  // Counts as valid until the form reports otherwise.
  const [isValid, setIsValid] = useState(true);
  const close = useWhileMounted(onClose);
  const visit = useVisit();
  const { updateCalendar } = useSaveCalendar();
  const [isSaving, setIsSaving] = useState(false);
  const { askToDelete, isDeleting } = useCalendarDeletion(calendar, close);
  usePointPublicSharing(calendar);
  useEffect(() => standAside(edit), [edit]);
  // The returned function takes the edit off the list of shown ones, so `undoSave` reaches only
  // forms that are still open.
  useEffect(() => showEdit(edit), [edit]);

  const send = useLatestCallback(async (): Promise<void> => {
    // Copied before the wait, because another save may replace these fields meanwhile. The
    // handlers below must work with what this request was sent with.
    const { saved, unanswered, kept } = edit;
    try {
      await updateCalendar({
        uid,
        oldCalendar: saved,
        unanswered,
        newCalendar: kept,
        requestId: edit.saveId,
        // Can come after the save has been marked as made, so the earlier `saved` and `unanswered`
        // are put back. The next save then compares with them again and sends the refused changes
        // once more.
        onLateRefusal(error) {
          undoSave(edit, { saved, unanswered });
          tellLateRefusal(change, endIfGone(error));
        },
      });
    } catch (error) {
      const isAboutAttendees = toError(error).message.startsWith(ATTENDEE_NOT_FOUND_MESSAGE);
      getVexor().send(isAboutAttendees ? `${prefix}_error_attendees` : `${prefix}_error`);
      const failed = new Set(getFailedAttendees(error).map(({ email }) => email));
      // With no attendee to blame, it is unclear what arrived. If A was saved and B seemed to
      // fail, a later C is compared with both A and B.
      edit.unanswered = failed.size === 0 ? [...unanswered, kept] : [];
      // All the rest is saved by now. Should the user take it back, that is a change to send.
      const attendees = kept.attendees.filter((entry) => !failed.has(entry.user.email));
      // If Olga was accepted and Ivan was not, `saved` lists only Olga while `kept` still has
      // both, so a retry sends Ivan again.
      if (failed.size > 0) {
        edit.saved = { ...kept, attendees };
        form.noteSaved(edit.saved);
      }
      throw endIfGone(error);
    }
    // Uses the copy from the start of the request, not `edit.kept`, which may by now hold
    // something newer that was never sent.
    Object.assign(edit, { saved: kept, unanswered: [] });
    getVexor().send(`${prefix}_success`);
    close();
  });

  const change: Change = {
    kind: 'calendar',
    subject: edit,
    // Read when asked for, so a message names the title of the latest attempt.
    getTitle: () => edit.kept.title,
    getReach: () => getReach({ uid }),
    keep(work) {
      const { saved, unanswered, kept } = edit;
      // Every version the server might hold goes into the plan, not just the last confirmed one.
      const plan = planCalendarSave(uid, [saved, ...unanswered], kept);
      // Each attempt gets a new id, set before `work` runs. Without a plan the work runs directly
      // and nothing is kept in hand.
      edit.saveId = createUuid();
      return plan ? keepInHand(edit.saveId, () => plan, work) : work();
    },
    send,
    isNotYet: isServerAway,
    isLeft: () => !visit.isShown(),
    // While the form is shown, a retry goes through `save` and takes its present contents. Once
    // the user has left, the plain retry sends what `edit.kept` holds.
    tell: (error, retry) =>
      showCalendarSaveError(
        error,
        // What has been typed since goes with it.
        retry && (() => void (visit.isShown() ? save() : retry())),
        { stays: !visit.isShown() },
      ),
  };

  const saveForm = useLatestCallback(async (): Promise<void> => {
    if (!isValid) return;
    AppLogger.get().info('[EditCalendarFormRaw#onCalendarUpdate] ui event', {
      event_UI: 'click calendar update',
    });
    // Must precede `submitChange`: `keep` and `send` read the edit, not the form.
    edit.kept = form.formState;
    setIsSaving(true);
    await submitChange(change);
    setIsSaving(false);
  });
  // Made once for the life of the form. A new `singleFlight` on each render would not know of the
  // save already running, and a second click could start another beside it. `saveForm` still sees
  // the latest state, being a latest callback.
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
