/*
 * Decides which rows the event form shows and returns one flag for each. Two small tests, one for
 * sections hidden by the caller and one for groups collapsed in the short form, are combined with
 * feature constants, access rights and the content of the event. The current state serves where a
 * row follows edits, and the initial one where it must follow the event as it was opened.
 */
import type { DetailedCalendar } from '@/client/models';
import type { EventFormState } from '@/components/form-model';
import { getMlEventKind } from '@/components/form-model';
import { canBookRooms, type FieldGroup, isIcsOrMlEvent } from '@/components/form-services';
import { Access, CalendarType, EventFormSection, MlEventKind } from '@/config';
import {
  ATTACHES,
  CALLS_V3,
  EVENT_COLORS_ENABLED,
  SHOW_TIME_SELECT,
  SPEC_PROJECT,
  TOUCH_VIEW_MODES,
} from '@/config/constants';
import { hasSpecProject } from '@/engagement/special-projects';
import { isUrl } from '@/foundation/links';
import { hasSharedReminders } from './calendar-reminders';

export interface RowFacts {
  state: EventFormState;
  initial: EventFormState;
  access: Access;
  isEditable: boolean;
  isConfroom?: boolean;
  hiddenFields: readonly EventFormSection[];
  /** Empty unless the short form is on. */
  collapsedGroups: readonly FieldGroup[];
  /** Absent until the list of calendars has come. */
  calendarDetails: DetailedCalendar | undefined;
}

/**
 * Personal and ML calendars qualify by type alone; a calendar of another type needs shared
 * reminders.
 */
function takesReminders(calendar: DetailedCalendar): boolean {
  return (
    calendar.type === CalendarType.PERSONAL ||
    calendar.type === CalendarType.ML ||
    hasSharedReminders(calendar)
  );
}

/** A form that may only be read leaves out the rows that have nothing to say. */
export function getShownRows({ state, initial, access, isEditable, calendarDetails, ...facts }: RowFacts) {
  const isOffered = (section: EventFormSection) => !facts.hiddenFields.includes(section);
  const isExpanded = (group: FieldGroup) => !facts.collapsedGroups.includes(group);

  // Worked out first because the free-time row needs the same answer. The count comes from the
  // initial state: a conference room form opened with 1 attendee keeps this row hidden, while one
  // opened with 2 goes on to the other tests.
  const attendees =
    !(SPEC_PROJECT && hasSpecProject(state)) &&
    isOffered(EventFormSection.ATTENDEES) &&
    !isIcsOrMlEvent(state.eventSource) &&
    !(facts.isConfroom && initial.attendeesCount === 1) &&
    isExpanded('attendees');

  // Rooms already in the event show even when the location group is collapsed or the form is only
  // read. So hasConfrooms with a collapsed location gives confrooms true and location false, and
  // the place row is mounted for the rooms alone.
  return {
    attendees,
    freeTime: SHOW_TIME_SELECT && attendees && access === Access.FULL,
    mailEventsLink:
      TOUCH_VIEW_MODES.includes('mlEvents') &&
      initial.calendar.type === CalendarType.ML &&
      getMlEventKind(initial.mlData) === MlEventKind.ORDER,
    recurrence: isEditable || state.recurrence.freq !== 'never',
    confrooms:
      canBookRooms &&
      isOffered(EventFormSection.CONFROOMS) &&
      (Boolean(state.hasConfrooms) || (isEditable && isExpanded('location'))),
    location:
      isOffered(EventFormSection.LOCATION) &&
      (isEditable || initial.location.description !== '') &&
      isExpanded('location'),
    call:
      CALLS_V3.length > 0 &&
      isOffered(EventFormSection.CALL) &&
      (isEditable || isUrl(initial.call)) &&
      isExpanded('call'),
    attaches:
      ATTACHES &&
      !isIcsOrMlEvent(state.eventSource) &&
      (isEditable || state.attaches.length > 0) &&
      isExpanded('attaches'),
    calendar: isExpanded('formCalendars'),
    color: EVENT_COLORS_ENABLED && access !== Access.READ,
    reminders: calendarDetails !== undefined && takesReminders(calendarDetails) && isExpanded('reminders'),
  };
}
