import { findSubject } from '@/ui/changes';
import type { CalendarFormState } from '../form/calendar-form-model';

/**
 * What a person has made of a calendar. While a save of it is on its way or has failed, whoever opens the calendar again
 * goes on with this.
 */
export class CalendarEdit {
  /** What earlier saves have sent that seemed to fail. They may have arrived all the same. */
  unanswered: readonly CalendarFormState[] = [];
  /** As the last save has taken it along. */
  kept: CalendarFormState;

  constructor(
    readonly uid: string,
    /** As the server has it. */
    public saved: CalendarFormState,
  ) {
    this.kept = saved;
  }
}

export function openCalendarOnce(uid: string, loaded: CalendarFormState): CalendarEdit {
  const isOpen = (subject: unknown): subject is CalendarEdit =>
    subject instanceof CalendarEdit && subject.uid === uid;
  return findSubject(isOpen) ?? new CalendarEdit(uid, loaded);
}
