/*
 * Gives the header its two export actions: copying all emails to the clipboard and saving the
 * attendees as a CSV file. Both first gather the full list, which comes from the form when it is
 * complete there and from the server otherwise. Both end in a notification, whether they succeed
 * or fail.
 */
import { useCurrentUser } from '@/client/models';
import type { EventFormMode, EventFormState } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { LoadState } from '@/config';
import { ATTENDEES_PAGINATION } from '@/config/constants';
import { saveFile } from '@/foundation/links';
import { formatMessage } from '@/foundation/messages';
import { useLatestCallback } from '@/foundation/state/react';
import { isSameEmail, uniqueByEmail } from '@/foundation/text';
import { getVexor } from '@/telemetry/radar';
import { copyToClipboard } from '@/ui/clipboard';
import { notifyStack } from '@/ui/toasts';
import { fetchRemainingAttendees } from '../loading/fetch-attendees';
import type { AttendeesEntityType } from '../picker/attendees-select-props';
import { applyEdits } from '../store/apply-edits';
import type { ExportedAttendee } from './attendees-csv';
import { messages } from './messages';

interface ExportOptions {
  currentFormState: EventFormState;
  mode: EventFormMode;
  entityType: AttendeesEntityType;
}

export function useAttendeesExport({ currentFormState: form, mode, entityType }: ExportOptions) {
  const { user } = useCurrentUser();
  const { attendeesLoadingStatus, initialFormState } = useEventFormState();

  async function gather(): Promise<readonly ExportedAttendee[]> {
    // A new event has nothing on the server to fetch, so the form is the whole source. The current
    // user is put first when no organizer is marked or when the organizer is the user. With
    // another person as organizer, the user is left out unless the form lists them. The user may
    // also be in the form already, hence the pass through uniqueByEmail.
    if (mode === 'create') {
      const organizer = form.attendees.find(({ isOrganizer }) => isOrganizer);
      // Whoever plans for somebody else takes no part.
      const isOwn = user.email && (!organizer || isSameEmail(organizer.email, user.email));
      const self = isOwn ? [{ name: user.name, email: user.email, status: 'needs-action' }] : [];
      return uniqueByEmail<ExportedAttendee>([...self, ...form.attendees]);
    }
    // With 30 attendees in the form and a count of 120 the list is fetched. When the numbers
    // match, the loading status matters only if ATTENDEES_PAGINATION is off.
    const isWhole =
      form.attendees.length >= form.attendeesCount &&
      (ATTENDEES_PAGINATION || attendeesLoadingStatus === LoadState.LOADED);
    if (isWhole) return form.attendees;
    // The server knows the event by the calendar that it was in when the form opened.
    const { attendees } = await fetchRemainingAttendees(initialFormState);
    // The fetched list is the saved one, so the form's unsaved edits are applied on top. An empty
    // answer falls back to what the form holds.
    return attendees.length > 0 ? applyEdits(attendees, form) : form.attendees;
  }

  const handleCopyAttendeesEmail = useLatestCallback(async () => {
    getVexor().send('edit_click_select_all');
    const isTask = entityType === 'task';
    const errorText = formatMessage(isTask ? messages.performersNotCopied : messages.attendeesNotCopied);
    try {
      // Gathering happens inside the try, so a failed fetch shows the same error text as a failed
      // copy.
      await copyToClipboard((await gather()).map(({ email }) => email).join('; '), {
        text: formatMessage(isTask ? messages.performersCopied : messages.attendeesCopied),
        successMessageTestId: 'copy-attendees-success',
        errorText,
      });
    } catch {
      notifyStack.showError({ error: errorText, testId: 'copy-error', withButton: false });
    }
  });

  const handleCopyAttendeesCSV = useLatestCallback(async () => {
    getVexor().send('edit_click_download_csv');
    try {
      // The CSV code is loaded only on demand, at the same time as the list. If either fails, no
      // file is saved and the catch below reports it.
      const [attendees, { toAttendeesCsv }] = await Promise.all([gather(), import('./attendees-csv')]);
      const file = new Blob([toAttendeesCsv(attendees)], { type: 'text/csv;charset=utf-8;' });
      saveFile(file, formatMessage(messages.fileName));
      getVexor().send('edit_click_download_csv_suc');
      notifyStack.showSuccess({
        comment: formatMessage(messages.fileMade),
        testId: 'copy-attendees-csv-success',
      });
    } catch (error) {
      getVexor().send('edit_click_download_csv_err', { rlog: 'csv_attnds', rlog_message: error });
      notifyStack.showError({
        error: formatMessage(messages.fileNotMade),
        testId: 'copy-attendees-csv-error',
        withButton: false,
      });
    }
  });

  return { handleCopyAttendeesEmail, handleCopyAttendeesCSV };
}
