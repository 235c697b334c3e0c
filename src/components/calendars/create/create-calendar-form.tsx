/*
 * Runs the creation of a calendar from form to request. `useNewCalendar` owns the form's state and
 * supplies the props for the form and its footer; on submit it hands a uid and the state to
 * `create`, and the outcome comes back through `onCreated` or `onFailed`.
 */
import {
  createCalendarErrors,
  isMadeForSome,
  showRequestError,
  useCalendars,
  useCreateCalendar,
} from '@/client/models';
import { type Reminder, ReminderInterval } from '@/components/form-model';
import { ReminderType } from '@/config';
import { CALENDAR_ATTENDEES, PUSH_REMINDERS, SHARED_REMINDERS_ENABLED } from '@/config/constants';
import { toError } from '@/foundation/errors';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { useWhileMounted } from '@/ui/screen';
import { CalendarForm } from '../form/calendar-form';
import { useCalendarFormRadars } from '../form/use-calendar-form-radars';
import { useNewCalendar } from '../form/use-new-calendar';
import { buildCalendarInput } from './build-calendar-input';
import { CreateCalendarFooter } from './create-calendar-footer';

/**
 * For an event at 12:00 the mail goes out at 11:45 and, where push reminders are on, the push at
 * 11:55.
 */
function getFirstReminders(): Reminder[] {
  const byMail = { type: ReminderType.email, interval: ReminderInterval.IN_15_MINUTES };
  return PUSH_REMINDERS
    ? [byMail, { type: ReminderType.push, interval: ReminderInterval.IN_5_MINUTES }]
    : [byMail];
}

export function CreateCalendarForm({ onClose }: { onClose: () => void }) {
  const { calendars } = useCalendars();
  const { createCalendar } = useCreateCalendar();
  const radars = useCalendarFormRadars('create_calendar');
  const close = useWhileMounted(onClose);

  const { form, footer } = useNewCalendar({
    values: { reminders: getFirstReminders() },
    create(uid, state) {
      AppLogger.get().info('[CreateCalendarForm#onCalendarCreate] ui event', {
        event_UI: 'click calendar create',
      });
      // The user's present calendars are needed to place the new one after the personal ones.
      return createCalendar(buildCalendarInput(uid, state, calendars));
    },
    onCreated() {
      getVexor().send('create_calendar_success');
      close();
    },
    onFailed(error, ...attempt) {
      // The remaining arguments go through untouched, and the toast is returned to
      // `useNewCalendar` below.
      const toast = showRequestError(createCalendarErrors, error, ...attempt);
      // This failure closes the form just as success does; only some of the attendees are
      // affected, and another submit from an open form would ask for the calendar again.
      if (isMadeForSome(error)) {
        getVexor().send('create_calendar_error_attendees');
        close();
      } else {
        // Any other failure leaves the form open with what has been typed.
        getVexor().send('create_calendar_error', {
          rlog: 'calendar_err',
          rlog_message: { type: 'calendar_create_err', message: toError(error).message },
        });
      }
      return toast;
    },
  });

  return (
    <CalendarForm
      {...form}
      radars={radars}
      enableAttendees={CALENDAR_ATTENDEES}
      enableShareReminders={SHARED_REMINDERS_ENABLED}
      footer={<CreateCalendarFooter {...footer} />}
    />
  );
}
