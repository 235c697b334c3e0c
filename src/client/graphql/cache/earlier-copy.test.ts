import { gql } from '@apollo/client/core';
import { type FieldNode, Kind, type SelectionSetNode } from 'graphql';
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
// Compiled before the test's time runs: it loads the modules afresh.
import './create-cache';

/**
 * What the first version has asked for, and left on people's devices. Never add to it: a field that is asked for since then needs
 * a value for a copy that lacks it, or that copy cannot be shown without a network.
 */
const FirstVersion = gql`
  query ($from: Time!, $to: Time!) {
    user {
      email name workingDays workingTime { from to } timezone { name offset regionID } tutorial
    }
    calendars(onlyAccepted: false) {
      uid title status type access isMLCostil isDefault color sortWeight shareReminders receiveSharedReminders
      sharingToken { token access }
      owner { email name }
      attendees(inviteTypes: [DIRECT]) { user { name email } access status }
      reminders { type interval }
      description freebusyEnabled sync { URL } isUnsubscribable
    }
    events(from: $from, to: $to) {
      uid title from to fullDay recurrenceID status call color description
      calendar { uid color isMLCostil type title owner { email name } }
      access isVirtual isOrganizer isDeleted
      inviteMessageInfo { uidl folderID threadID from subject }
      inviteMessageAttaches { path folderID name }
      source
      customProps { specProject MLPhone MLData { type subtype } }
      attendeesCanInvite updatedAt attendeesCount
      attendeesConnection {
        edges { node { user { name email } status role isOrganizer } cursor }
        pageInfo { hasNextPage }
      }
      reminders { type interval }
      recurrence { freq interval weekdays { day offset } monthdays months count until exdates }
      organizer { email name role status }
      location { description geo { latitude longitude } }
      attaches { url shareID filename size }
    }
  }
`;
const LISTS = ['calendars', 'events', 'edges'];
const TYPES: Record<string, string> = { events: 'Event', calendar: 'Calendar', calendars: 'Calendar' };
const variables = { from: '2027-03-17T00:00:00Z', to: '2027-03-18T00:00:00Z' };

/** With one of everything, so that nothing goes unnoticed. */
function invent({ selections }: SelectionSetNode): object {
  const fields = selections.filter((node): node is FieldNode => node.kind === Kind.FIELD);
  const members = fields.map(({ name: { value: name }, selectionSet }) => {
    if (!selectionSet) return [name, name];
    const member = { __typename: TYPES[name] ?? name, ...invent(selectionSet) };
    return [name, LISTS.includes(name) ? [member] : member];
  });
  return { ...Object.fromEntries(members), ...variables };
}

afterEach(() => void vi.unstubAllGlobals());

it('reads what the first version has stored, with all that settings and later versions ask for', async () => {
  const allParts = {
    'event-note-enabled': true,
    'alternative-event-time-suggestions-enabled': true,
    'confrooms-using-calendar-form': true,
    'formatted-event-description-enabled': true,
    'sharing-calendar-with-no-auth-enabled': true,
  };
  const { createCache, documents } = await loadWithFlags(allParts, async () => ({
    ...(await import('./create-cache')),
    documents: await import('../documents'),
  }));
  const [operation] = FirstVersion.definitions;
  if (operation?.kind !== Kind.OPERATION_DEFINITION) throw new Error('It is one query');
  const earlier = createCache();
  earlier.writeQuery({ query: FirstVersion, variables, data: invent(operation.selectionSet) });
  const cache = createCache().restore(earlier.extract());

  const { UserQuery, CalendarsQuery, CalendarsListQuery, FetchEvents, FetchEventsLite } = documents;
  const queries = [UserQuery, CalendarsQuery, CalendarsListQuery, FetchEvents, FetchEventsLite];
  const readAll = () =>
    queries.map((query) => {
      const diff = cache.diff({ query, variables, optimistic: false, returnPartialData: true });
      expect(diff.missing).toBeUndefined();
      expect(Object.values(diff.result ?? {})).not.toContainEqual([]);
      // The cache would take its own object for no news.
      return { query, variables, data: JSON.parse(JSON.stringify(diff.result)) };
    });
  // An answer to one of them takes nothing away that another one needs.
  for (const answer of readAll()) {
    cache.writeQuery(answer);
    readAll();
  }
});
