import type { CalendarDate, DayInterval } from '@/foundation/dates';
import type { CreateEventAction } from '../suggestions/suggestion';

export const EMPTY_AGENDA_SOURCE = 'empty_agenda';

/** The interval is the week without events. */
export interface OnboardingProps extends DayInterval {
  viewDate: CalendarDate;
  onCreateEvent: CreateEventAction;
  testId?: string;
}
