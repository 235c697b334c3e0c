/*
 * Builds mutations from sample edits and checks them as GraphQL documents, not as text. Each one
 * that goes through outline is parsed, validated against the calendar's schema and reduced to its
 * aliases and variable names. The order of both is part of what is expected: fields in the order
 * of execution, variables in that of their declaration.
 */
import { buildSchema, Kind, parse, validate } from 'graphql';
import { expect, it } from 'vitest';
import { calendarSchema } from '@/config/graphql-schema';
import { buildUpdateEventMutation, type EventChanges } from './build-update-event-mutation';

const schema = buildSchema(calendarSchema);
const single = { uid: 'E', calendar: 'C' };
/**
 * Only a uri with a recurrenceID can lead to an override or a split; for the single event above
 * the same ranges add neither.
 */
const occurrence = { ...single, recurrenceID: '2024-03-06T09:00:00Z' };
const anna = { email: 'anna@example.org', role: 'REQUIRED' } as const;
const oleg = { email: 'oleg@example.org', role: 'REQUIRED' } as const;

/**
 * Edits that change nothing cannot go through here: their text is empty, and parse throws on it.
 */
function outline(changes: EventChanges): { fields: string; variables: string } {
  const document = parse(buildUpdateEventMutation(changes));
  // Validation also finds a variable that is declared and not used, or used and not declared.
  expect(validate(schema, document)).toEqual([]);
  const [operation] = document.definitions;
  if (operation?.kind !== Kind.OPERATION_DEFINITION) throw new Error('No operation');
  return {
    fields: operation.selectionSet.selections
      .map((field) => field.kind === Kind.FIELD && field.alias?.value)
      .join(' '),
    variables: operation.variableDefinitions?.map(({ variable }) => variable.name.value).join(' ') ?? '',
  };
}

// Empty values count as given: {} and [] are truthy, and a colour is only compared with undefined,
// so '' still writes EventColor. Null reminders write nothing, while a null recurrence writes its
// field, and ahead of the event.
it.each<[string, EventChanges, string, string]>([
  [
    'one occurrence',
    { uri: occurrence, recurrenceRange: 'ONE', event: {} },
    'override event',
    'uri recurrenceRange event',
  ],
  [
    'a single event has no override',
    { uri: single, recurrenceRange: 'ONE', color: '' },
    'EventColor',
    'colorInput',
  ],
  [
    'a guest for the following ones',
    { uri: occurrence, recurrenceRange: 'FOLLOWING', attendees: [anna] },
    'split appendAttendee0',
    'uri oldUri newUID',
  ],
  [
    'reminders for the following ones declare no unused reference',
    { uri: occurrence, recurrenceRange: 'FOLLOWING', reminders: [] },
    'split reminders',
    'oldUri newUID remindersInput',
  ],
  [
    'the rule taken away',
    { uri: single, recurrence: null, reminders: null },
    'recurrence',
    'uri recurrenceInput',
  ],
  [
    'an event that no longer repeats takes its date only then',
    { uri: single, recurrence: null, event: {} },
    'recurrence event',
    'uri recurrenceRange event recurrenceInput',
  ],
  [
    'an exception that stays where it is while the series moves',
    { uri: occurrence, recurrenceRange: 'FOLLOWING', event: {}, ownTimes: {} },
    'split event own',
    'uri oldUri newUID recurrenceRange event ownTimes',
  ],
  [
    'everything',
    {
      uri: single,
      attendees: [{ ...anna, role: 'OPTIONAL' }, { email: 'new@example.org' }],
      initialAttendees: [anna, oleg],
      deletedAttendees: [oleg.email],
      reInvitedAttendees: [anna.email],
      organizer: { ...anna, role: 'OPTIONAL' },
      initialOrganizer: anna,
      reminders: [],
      color: 'red',
      event: {},
      recurrence: {},
      newCalendar: 'D',
    },
    'appendAttendee0 updateAttendee0 deleteAttendee0 reInviteAttendee0 updateAttendeeorganizerRole reminders EventColor event recurrence calendar',
    'uri recurrenceRange event remindersInput colorInput calendarInput recurrenceInput',
  ],
])('%s', (_name, changes, fields, variables) => {
  expect(outline(changes)).toEqual({ fields, variables });
});

// Anna is missing from the attendees but was not deleted; Oleg was deleted but had not been there.
// Neither is enough for a deleteAttendee field.
it('removes only who was there and was deleted in the form', () => {
  expect(
    buildUpdateEventMutation({ uri: single, initialAttendees: [anna], deletedAttendees: [oleg.email] }),
  ).toBe('');
});

it('lets neither an e-mail nor a role change the operation', () => {
  // The backslash before the quote matters: if only quotes were escaped, the two backslashes would
  // make a pair and the quote would end the string. The rest would then close the field and start
  // another.
  const email = 'a\\" }}) { email } deleteUser #\n';
  expect(outline({ uri: single, attendees: [{ email }] }).fields).toBe('appendAttendee0');
  // JSON.parse returns any, so the compiler accepts a text that is no AttendeeRole.
  const role = JSON.parse('"REQUIRED }}) { email } deleteUser #"');
  // An enum value stands in the query without quotes, so there is nothing to escape: a wrong one
  // has to throw.
  expect(() => buildUpdateEventMutation({ uri: single, attendees: [{ email, role }] })).toThrow(TypeError);
});
