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
  /** The request id of the present attempt. */
  saveId?: string;

  constructor(
    readonly uid: string,
    /** As the server has it. */
    public saved: CalendarFormState,
  ) {
    this.kept = saved;
  }
}

/** Those that a form shows. */
const shown = new Set<CalendarEdit>();

/** Call the result when the form has gone. */
export function showEdit(edit: CalendarEdit): () => void {
  shown.add(edit);
  return () => void shown.delete(edit);
}

/**
 * A save that had passed for made has been refused. Whoever has opened the calendar since sees what the server has not
 * got: it goes with their next save.
 */
export function undoSave(edit: CalendarEdit, before: Pick<CalendarEdit, 'saved' | 'unanswered'>): void {
  Object.assign(edit, before);
  for (const other of shown)
    if (other !== edit && other.uid === edit.uid)
      other.unanswered = [...other.unanswered, before.saved, ...before.unanswered];
}

export function openCalendarOnce(uid: string, loaded: CalendarFormState): CalendarEdit {
  const isOpen = (subject: unknown): subject is CalendarEdit =>
    subject instanceof CalendarEdit && subject.uid === uid;
  return findSubject(isOpen) ?? new CalendarEdit(uid, loaded);
}
