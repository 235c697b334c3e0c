import type { Interval } from '@/foundation/dates';
import type { CreateEventAction } from '../suggestions/suggestion';

export const EMPTY_AGENDA_SOURCE = 'empty_agenda';

/** The interval is the week without events. */
export interface OnboardingProps extends Interval {
  viewDate: Date;
  onCreateEvent: CreateEventAction;
  testId?: string;
}
