import { useState } from 'react';
import {
  createCalendarErrors,
  isMadeForSome,
  showRequestError,
  useCalendars,
  useCreateCalendar,
  useCurrentUser,
} from '@/client/models';
import { type Reminder, ReminderInterval } from '@/components/form-model';
import { ReminderType } from '@/config';
import { CALENDAR_ATTENDEES, PUSH_REMINDERS, SHARED_REMINDERS_ENABLED } from '@/config/constants';
import { singleFlight } from '@/foundation/async';
import { toError } from '@/foundation/errors';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { useWhileMounted } from '@/ui/screen';
import { toOwnerEntry } from '../form/access/access-entries';
import { CalendarForm } from '../form/calendar-form';
import { useCalendarFormModel } from '../form/calendar-form-model';
import { useCalendarFormRadars } from '../form/use-calendar-form-radars';
import { useNewCalendar } from '../form/use-new-calendar';
import { buildCalendarInput } from './build-calendar-input';
import { CreateCalendarFooter } from './create-calendar-footer';

function getFirstReminders(): Reminder[] {
  const byMail = { type: ReminderType.email, interval: ReminderInterval.IN_15_MINUTES };
  return PUSH_REMINDERS
    ? [byMail, { type: ReminderType.push, interval: ReminderInterval.IN_5_MINUTES }]
    : [byMail];
}

export function CreateCalendarForm({ onClose }: { onClose: () => void }) {
  const { user } = useCurrentUser();
  const { calendars } = useCalendars();
  const { createCalendar, loading } = useCreateCalendar();
  const { send, isUpdating } = useNewCalendar();
  const isSaving = loading || isUpdating;
  const form = useCalendarFormModel({ reminders: getFirstReminders(), attendees: [toOwnerEntry(user)] });
  const radars = useCalendarFormRadars('create_calendar');
  const [isValid, setIsValid] = useState(true);
  const close = useWhileMounted(onClose);
  const visit = useVisit();

  function reportFailure(error: unknown): void {
    showRequestError(createCalendarErrors, error, () => void create(), { stays: !visit.isShown() });
    if (isMadeForSome(error)) {
      getVexor().send('create_calendar_error_attendees');
      close();
    } else {
      getVexor().send('create_calendar_error', {
        rlog: 'calendar_err',
        rlog_message: { type: 'calendar_create_err', message: toError(error).message },
      });
    }
  }

  const createOnce = useLatestCallback(async (): Promise<void> => {
    if (!isValid) return;
    AppLogger.get().info('[CreateCalendarForm#onCalendarCreate] ui event', {
      event_UI: 'click calendar create',
    });
    const { formState } = form;
    await send(formState, (uid) => createCalendar(buildCalendarInput(uid, formState, calendars))).then(() => {
      getVexor().send('create_calendar_success');
      close();
    }, reportFailure);
  });
  // One at a time, also from the button of a toast, which outlives the page.
  const [create] = useState(() => singleFlight(createOnce));

  return (
    <CalendarForm
      {...form}
      isSaving={isSaving}
      titleAutoFocus
      radars={radars}
      enableAttendees={CALENDAR_ATTENDEES}
      enableShareReminders={SHARED_REMINDERS_ENABLED}
      onChangeValidState={setIsValid}
      footer={
        <CreateCalendarFooter isLoading={isSaving} isDisabled={!isValid} onSubmit={() => void create()} />
      }
    />
  );
}
