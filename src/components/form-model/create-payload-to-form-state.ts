/*
 * Turns what a new event is prepared with into the state its form starts from. The payload is laid
 * over the default state, with its range, description, recurrence and reminders each passing
 * through a conversion first. Without a payload the default state is returned as it is, and the
 * active calendar is not looked at.
 */
import { DEFAULT_RECURRENCE, type FormRecurrence } from '@/components/recurrence';
import { omitTypename } from '@/foundation/plain-data';
import { toNewDescription } from './description/to-new-description';
import { type EventFormState, type FormCalendar, getDefaultEventFormState } from './event-form-state';
import { virtualAttendeeFromEmail } from './form-attendee';
import { toStoredRange } from './range/date-time-range';
import { filterFormReminders, type Reminder } from './reminders/reminder';

/** What a new event is prepared with. */
export interface CreateEventPayload {
  from: Date;
  to: Date;
  fullDay: boolean;
  title?: string;
  description?: string;
  location?: string;
  call?: string;
  color?: string;
  /**
   * Laid over the default rule, so a part of one, such as the frequency alone, is enough.
   */
  recurrence?: Partial<FormRecurrence> | null;
  reminders?: readonly Reminder[] | null;
  emails?: readonly string[];
  /**
   * Counts only together with emails: for three of them, 40 here gives 40, while 0 or nothing
   * gives 3.
   */
  attendeesCount?: number;
  specProject?: string;
}

interface CreateFormInput {
  createEventPayload?: CreateEventPayload | null;
  /**
   * Used only when it has a uid; otherwise the calendar of the default state stays.
   */
  activeCalendar?: FormCalendar | null;
}

export function createPayloadToFormState({
  createEventPayload: payload,
  activeCalendar,
}: CreateFormInput): EventFormState {
  const blank = getDefaultEventFormState();
  if (!payload) return blank;
  const { emails, reminders } = payload;
  return {
    ...blank,
    ...toStoredRange(payload),
    title: payload.title ?? '',
    description: toNewDescription(payload.description),
    call: payload.call ?? '',
    location: { description: payload.location ?? '', geo: null },
    color: payload.color ?? '',
    recurrence: { ...DEFAULT_RECURRENCE, ...omitTypename(payload.recurrence) },
    reminders: reminders?.length ? filterFormReminders(reminders) : undefined,
    attendees: emails?.map((email) => virtualAttendeeFromEmail({ email })) ?? [],
    attendeesCount: emails?.length ? payload.attendeesCount || emails.length : blank.attendeesCount,
    calendar: activeCalendar?.uid ? activeCalendar : blank.calendar,
    specProject: payload.specProject,
  };
}
