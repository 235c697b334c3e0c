import { EventFormFocusField } from '@/config';
import { IS_TOUCH } from '@/config/constants';
import { type CalendarDate, stepDays } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { messages } from '../messages';

export const DEFAULT_VACATION_DAYS = 7;

interface VacationEventPayload {
  from: CalendarDate;
  /** The day after the last one. */
  to?: CalendarDate;
  title: string;
  fullDay: true;
  focus: EventFormFocusField;
}

/** What the form is opened with for a vacation from its first to its last day. */
export function createVacationEventPayload(
  from: CalendarDate,
  to?: CalendarDate | null,
): VacationEventPayload {
  const payload: VacationEventPayload = {
    from,
    title: formatMessage(messages.eventTitle),
    fullDay: true,
    focus: EventFormFocusField.none,
  };
  if (to) return { ...payload, to: stepDays(to, 1) };
  return IS_TOUCH ? payload : { ...payload, to: stepDays(from, DEFAULT_VACATION_DAYS) };
}
