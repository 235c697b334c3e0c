/*
 * Checks the GraphQL documents that come out of different sets of feature flags, without sending
 * any of them. The documents are built while their modules load, so each test loads the index
 * again under its own flags. `describeDocument` then reduces a parsed document to lists of names,
 * which are compared with the shared lists of what an event query contains. Order counts in these
 * comparisons.
 */
import { type DocumentNode, Kind, print } from 'graphql';
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
// Compiled before any test's time runs: each loads the modules afresh.
import './index';

afterEach(() => void vi.unstubAllGlobals());

const load = (flags: Record<string, unknown>) => loadWithFlags(flags, () => import('./index'));

/**
 * Relies on the operation being the first definition and looks only at its first root field; it
 * throws when either is of another kind. Variables are printed whole, so their types and defaults
 * are compared too, while arguments are reduced to names.
 */
function describeDocument({ definitions }: DocumentNode) {
  const [operation, ...fragments] = definitions;
  if (operation?.kind !== Kind.OPERATION_DEFINITION) throw new Error('The operation comes first');
  const [root] = operation.selectionSet.selections;
  if (root?.kind !== Kind.FIELD) throw new Error('The operation asks for one field');
  return {
    variables: operation.variableDefinitions?.map(print),
    arguments: root.arguments?.map(({ name }) => name.value),
    selection: root.selectionSet?.selections.map((node) => ('name' in node ? node.name?.value : undefined)),
    fragments: fragments.map((node) =>
      node.kind === Kind.FRAGMENT_DEFINITION ? node.name.value : node.kind,
    ),
  };
}

const eventVariables = [
  '$from: Time!',
  '$to: Time!',
  '$calendars: [UID!]',
  '$firstAttendees: Int',
  '$showDeclined: Boolean',
  '$first: Int',
  '$buildVirtual: Boolean = true',
];
/**
 * `firstAttendees` is missing here because the fragment EventAttendees uses it, not the root
 * field.
 */
const eventArguments = ['from', 'to', 'calendars', 'showDeclined', 'first', 'buildVirtual'];
const eventFragments = [
  'EventInfo',
  'EventAttendees',
  'EventReminders',
  'EventRecurrence',
  'EventOrganizer',
  'EventLocation',
  'EventAttaches',
];
/**
 * Kept apart from the list above because the fragments added by flags come between the two. It is
 * expected even with no flag on.
 */
const lastFragment = 'EventDescType';

it('asks for events without what is switched off', async () => {
  const { FetchEvents, FetchEvent, FetchEventsLite, CalendarsQuery } = await load({});
  expect(describeDocument(FetchEvents)).toEqual({
    variables: eventVariables,
    arguments: eventArguments,
    selection: [...eventFragments, lastFragment],
    fragments: [...eventFragments, lastFragment],
  });
  // The offline queue keeps the text to send it later.
  const texts = [FetchEvents, FetchEvent, FetchEventsLite, CalendarsQuery].map(
    (document) => document.loc?.source.body,
  );
  // Only `$descType` with its dollar sign is ruled out: the field `descType` stays in the text
  // through the last fragment.
  expect(texts.join()).not.toMatch(/\$descType|note|hasConfrooms|suggestsEventTime|publicAccessToken/);
});

// One flag at a time. The first two lead to the same fragment, so either of them is enough for it.
it.each([
  ['event-note-enabled', 'EventNote'],
  ['event-note-read-enabled', 'EventNote'],
  ['alternative-event-time-suggestions-enabled', 'EventTimeSuggests'],
  ['confrooms-using-calendar-form', 'EventConfrooms'],
])('"%s" adds %s', async (flag, fragment) => {
  const { FetchEvents } = await load({ [flag]: true });
  const { selection, fragments } = describeDocument(FetchEvents);
  expect([selection, fragments]).toEqual([
    [...eventFragments, fragment, lastFragment],
    [...eventFragments, fragment, lastFragment],
  ]);
});

it('wants to know the format of descriptions as soon as there are two', async () => {
  const { FetchEvents, FetchEvent, FetchEventsLite } = await load({
    'formatted-event-description-enabled': true,
  });
  expect(describeDocument(FetchEvents)).toEqual({
    variables: [...eventVariables, '$descType: String!'],
    arguments: [...eventArguments, 'descType'],
    selection: [...eventFragments, lastFragment],
    fragments: [...eventFragments, lastFragment],
  });
  for (const document of [FetchEvent, FetchEventsLite]) {
    const { variables, arguments: names } = describeDocument(document);
    // The variable and the argument are appended to the fixed ones, so looking at the last of each
    // is enough.
    expect([variables?.at(-1), names?.at(-1)]).toEqual(['$descType: String!', 'descType']);
  }
});

it('asks for the public token of calendars only where they have one', async () => {
  const { Calendar, CalendarsListQuery, CalendarsQuery } = await load({
    'sharing-calendar-with-no-auth-enabled': true,
  });
  // The spread follows the fixed fields, hence the last place in the selection.
  for (const document of [Calendar, CalendarsListQuery, CalendarsQuery]) {
    expect(describeDocument(document).selection?.at(-1)).toBe('CalendarPublicAccessToken');
  }
});
