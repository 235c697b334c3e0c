import { useState } from 'react';
import { showRequestError, useCalendars, useCurrentUser, useImportCalendar } from '@/client/models';
import { CalendarType } from '@/config';
import { singleFlight } from '@/foundation/async';
import { formatMessage } from '@/foundation/messages';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { useWhileMounted } from '@/ui/screen';
import { notifyStack } from '@/ui/toasts';
import { toOwnerEntry } from '../form/access/access-entries';
import { CalendarForm } from '../form/calendar-form';
import { useCalendarFormModel } from '../form/calendar-form-model';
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
  const { user } = useCurrentUser();
  const { calendars } = useCalendars();
  const { importCalendar, loading } = useImportCalendar();
  const { send, isUpdating } = useNewCalendar();
  const isSaving = loading || isUpdating;
  const form = useCalendarFormModel({ attendees: [toOwnerEntry(user)], sync: { URL: url } });
  const radars = useCalendarFormRadars('import_calendar');
  const [isValid, setIsValid] = useState(true);
  const close = useWhileMounted(onClose);
  const visit = useVisit();

  const submitOnce = useLatestCallback(async (): Promise<void> => {
    if (!isValid) return;
    const { formState } = form;
    await send(formState, (uid) =>
      importCalendar(toNewCalendar(uid, formState, CalendarType.LOCKED, calendars), { URL: url }),
    ).then(
      ({ isWhole }) => {
        getVexor().send('calendar_import_success');
        if (!isWhole) notifyStack.showError({ error: formatMessage(messages.partly), withButton: false });
        onSuccessImport?.();
        close();
      },
      (error: unknown) =>
        showRequestError(importCalendarErrors, error, () => void submit(), { stays: !visit.isShown() }),
    );
  });
  // One at a time, also from the button of a toast, which outlives the page.
  const [submit] = useState(() => singleFlight(submitOnce));

  return (
    <CalendarForm
      {...form}
      isSaving={isSaving}
      titleAutoFocus
      enableImportLink
      enableReminders={false}
      radars={radars}
      onChangeValidState={setIsValid}
      footer={
        <ImportCalendarFooter
          step="details"
          isLoading={isSaving}
          isDisabled={!isValid}
          onSubmit={() => void submit()}
          onCancel={onClose}
        />
      }
    />
  );
}
