import { addHours, format, isSameDay, startOfHour } from 'date-fns';
import {
  type EventFormField,
  type EventFormState,
  getChangedFormFields,
  getLocalStart,
} from '@/components/form-model';

const UNTRACKED_FIELDS: readonly EventFormField[] = ['reminder', 'note', 'organizerRole'];

/** A form that another screen of the app opened by a link is blank at first, like one opened by the button. */
const INTERNAL_LINK = 'android_internal_link';

export interface DraftFacts {
  initial: EventFormState;
  current: EventFormState;
  /** The calendar that the form chose by itself. */
  firstCalendarUid: string;
  /** Of the address: the form was opened from outside with content of its own. */
  forDraft: boolean;
  createContent: unknown;
  /** Without a calendar the form is still loading, unless none can be expected soon. */
  isWaitingForCalendars: boolean;
  now: Date;
}

function hasTrackedChanges(initial: EventFormState, current: EventFormState): boolean {
  return getChangedFormFields(initial, current, UNTRACKED_FIELDS).length > 0;
}

function differsFromBlank(state: EventFormState, now: Date): boolean {
  const start = getLocalStart(state);
  const defaultStart = startOfHour(now.getMinutes() === 0 ? now : addHours(now, 1));
  return (
    state.title.trim() !== '' ||
    !isSameDay(start, now) ||
    format(start, 'HH:mm') !== format(defaultStart, 'HH:mm')
  );
}

export function isWorthDraft({ initial, current, firstCalendarUid, ...facts }: DraftFacts): boolean {
  const calendarUid = current.calendar.uid;
  if (facts.isWaitingForCalendars && !calendarUid) return false;
  if (hasTrackedChanges(initial, current)) return true;
  const hasOtherCalendar = calendarUid !== '' && calendarUid !== firstCalendarUid;
  if (!facts.forDraft) return hasOtherCalendar;
  return facts.createContent !== INTERNAL_LINK || hasOtherCalendar || differsFromBlank(current, facts.now);
}
