import type { EventURI } from '@/client/graphql/documents';
import { RecurrenceRange } from '@/config';
import { FORMATTED_EVENT_DESCRIPTION_ENABLED } from '@/config/constants';
import {
  type AttendeeWithRole,
  buildAttendeeSelections,
  buildOrganizerRoleSelection,
} from './attendee-selections';
import type { CalendarEvent } from './calendar-event';
import { EventUpdateOp } from './event-update-op';

/** What an edit has changed. The values of most parts travel as variables: here it only counts that they are given. */
export interface EventChanges {
  uri: EventURI;
  attendees?: readonly AttendeeWithRole[];
  initialAttendees?: readonly AttendeeWithRole[];
  deletedAttendees?: readonly string[];
  reInvitedAttendees?: readonly string[];
  organizer?: AttendeeWithRole | null;
  initialOrganizer?: AttendeeWithRole | null;
  reminders?: readonly object[] | null;
  newCalendar?: string | null;
  /** Null takes the rule away. */
  recurrence?: object | null;
  /** The days of the rule as the account counts them once the time of day has changed. */
  turnedRule?: object | null;
  event?: object | null;
  /** Where the occurrence itself takes place when that is not where the changed series would have it. */
  ownTimes?: object | null;
  recurrenceRange?: RecurrenceRange | null;
  /** Empty for the calendar's colour. */
  color?: string | null;
}

/** In the order in which the operation declares them. */
const VARIABLE_TYPES = {
  uri: 'EventURI!',
  oldUri: 'EventURI!',
  newUID: 'UID!',
  recurrenceRange: 'RecurrenceRange',
  event: 'UpdateEventInput!',
  remindersInput: 'UpdateRemindersInput!',
  colorInput: 'UpdateEventColorInput!',
  calendarInput: 'MoveEventToCalendarInput!',
  recurrenceInput: 'UpdateEventRecurrenceInput!',
  turnInput: 'UpdateEventRecurrenceInput!',
  ownTimes: 'UpdateEventInput!',
};

interface Selection {
  text: string;
  variables: readonly (keyof typeof VARIABLE_TYPES)[];
}

const REFERENCE = '{ uid recurrenceID calendar { uid } }';
const BODY_FIELDS: readonly (keyof CalendarEvent)[] = [
  'uid',
  'title',
  'from',
  'to',
  'fullDay',
  'recurrenceID',
  'status',
  'call',
  'description',
];
const BODY = `{ ${BODY_FIELDS.join(' ')}${
  FORMATTED_EVENT_DESCRIPTION_ENABLED ? ' descType' : ''
} location { description geo { latitude longitude } } calendar { uid } }`;

/**
 * The text of the one operation that saves an edit, with only the fields and variables that it needs; the server
 * refuses a variable that nothing uses. Empty when nothing has changed.
 */
export function buildUpdateEventMutation(changes: EventChanges): string {
  const selections = listSelections(changes);
  if (selections.length === 0) return '';
  const used = new Set<string>(selections.flatMap(({ variables }) => variables));
  const declarations = Object.entries(VARIABLE_TYPES)
    .filter(([name]) => used.has(name))
    .map(([name, type]) => `$${name}: ${type}`);
  const fields = selections.map(({ text }) => text);
  return `mutation UpdateEvent(${declarations.join(', ')}) {\n  ${fields.join('\n  ')}\n}`;
}

/** The server runs them in this order: first the event to change is made, last it moves away. */
function listSelections(changes: EventChanges): Selection[] {
  const { uri, recurrenceRange, recurrence } = changes;
  const isOverride = Boolean(uri.recurrenceID) && recurrenceRange === RecurrenceRange.ONE;
  const isSplit = Boolean(uri.recurrenceID) && recurrenceRange === RecurrenceRange.FOLLOWING;
  // After a split the changes go to all of the new series: "following" would split that one again.
  const range = isSplit ? RecurrenceRange.ALL : recurrenceRange;
  const attendees = buildAttendeeSelections(
    changes.attendees,
    changes.deletedAttendees,
    changes.initialAttendees,
    changes.reInvitedAttendees,
    range,
  );
  const organizerRole = buildOrganizerRoleSelection(changes.organizer, changes.initialOrganizer, range);
  const rule = select(
    recurrence !== undefined,
    `recurrence: ${EventUpdateOp.UpdateEventRecurrence}(uri: $uri, input: $recurrenceInput) ${REFERENCE}`,
    ['uri', 'recurrenceInput'],
  );
  return [
    select(isOverride, `override: ${EventUpdateOp.CreateOverride}(uri: $uri) ${REFERENCE}`, ['uri']),
    select(
      isSplit,
      `split: ${EventUpdateOp.SplitFromFollowing}(uri: $oldUri, newUID: $newUID) ${REFERENCE}`,
      ['oldUri', 'newUID'],
    ),
    select(attendees, attendees, ['uri']),
    select(organizerRole, organizerRole, ['uri']),
    select(
      changes.reminders,
      `reminders: ${EventUpdateOp.UpdateReminders}(input: $remindersInput) { type interval }`,
      ['remindersInput'],
    ),
    select(changes.color !== undefined, `EventColor: ${EventUpdateOp.UpdateColor}(input: $colorInput)`, [
      'colorInput',
    ]),
    // Without its rule first: the date that comes then is that of the one event, not of a whole series.
    recurrence === null ? rule : [],
    // Before the new times, the server takes a rule for the old one by other clocks; after them, for one that was chosen.
    select(
      changes.turnedRule,
      `turn: ${EventUpdateOp.UpdateEventRecurrence}(uri: $uri, input: $turnInput) ${REFERENCE}`,
      ['uri', 'turnInput'],
    ),
    select(
      changes.event,
      `event: ${EventUpdateOp.UpdateEvent}(uri: $uri, recurrenceRange: $recurrenceRange, event: $event) ${BODY}`,
      ['uri', 'recurrenceRange', 'event'],
    ),
    recurrence === null ? [] : rule,
    select(
      changes.ownTimes,
      `own: ${EventUpdateOp.UpdateEvent}(uri: $uri, recurrenceRange: ONE, event: $ownTimes) ${REFERENCE}`,
      ['uri', 'ownTimes'],
    ),
    select(
      changes.newCalendar,
      `calendar: ${EventUpdateOp.MoveEventToCalendar}(input: $calendarInput) ${REFERENCE}`,
      ['calendarInput'],
    ),
  ].flat();
}

function select(isNeeded: unknown, text: string, variables: Selection['variables']): Selection[] {
  return isNeeded ? [{ text, variables }] : [];
}
