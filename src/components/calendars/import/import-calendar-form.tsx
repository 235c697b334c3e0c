/*
 * Creates a calendar from an import link. useNewCalendar holds the form's state and the
 * submitting; this component tells it how to create, what to do after success and how to show a
 * failure, then joins its results to the common form and footer.
 */
import { showRequestError, useCalendars, useImportCalendar } from '@/client/models';
import { CalendarType } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { getVexor } from '@/telemetry/radar';
import { useWhileMounted } from '@/ui/screen';
import { notifyStack } from '@/ui/toasts';
import { CalendarForm } from '../form/calendar-form';
import { toNewCalendar } from '../form/to-new-calendar';
import { useCalendarFormRadars } from '../form/use-calendar-form-radars';
import { useNewCalendar } from '../form/use-new-calendar';
import { ImportCalendarFooter } from './import-calendar-footer';
import { importCalendarErrors } from './import-errors';
import { messages } from './messages';

interface ImportCalendarFormProps {
  url: string;
  onClose: () => void;
  onSuccessImport?: () => void;
}

/** The second step of an import: the calendar gets its name and colour. */
export function ImportCalendarForm({ url, onClose, onSuccessImport }: ImportCalendarFormProps) {
  const { calendars } = useCalendars();
  const { importCalendar } = useImportCalendar();
  const radars = useCalendarFormRadars('import_calendar');
  // Used for closing after an answer, which may come late; the cancel button calls onClose
  // directly.
  const close = useWhileMounted(onClose);

  const { form, footer } = useNewCalendar({
    values: { sync: { URL: url } },
    // The new calendar is placed among the LOCKED ones: if their greatest sort weight is 4, it
    // gets 5.
    create: (uid, state) =>
      importCalendar(toNewCalendar(uid, state, CalendarType.LOCKED, calendars), { URL: url }),
    onCreated({ isWhole }) {
      getVexor().send('calendar_import_success');
      // A partial import still counts as a success: the message is shown, and the form closes all
      // the same.
      if (!isWhole) notifyStack.showError({ error: formatMessage(messages.partly), withButton: false });
      onSuccessImport?.();
      close();
    },
    onFailed: (...failure) => showRequestError(importCalendarErrors, ...failure),
  });

  return (
    <CalendarForm
      {...form}
      enableImportLink
      enableReminders={false}
      radars={radars}
      footer={<ImportCalendarFooter {...footer} step="details" onCancel={onClose} />}
    />
  );
}
