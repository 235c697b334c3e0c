/*
 * Runs edits and deletions through the client against a served calendar, then asks either the
 * server or a mounted events hook what became of them. Each test starts from a new daily series of
 * three, and `update`, `readSeries` and `createOther` work on the page that was started for it.
 * Where the answer itself matters, `page.intercept` replaces it with a lost connection, a promise
 * that never settles or a null, which separates what the server holds from what the screens show.
 */
import { act } from '@testing-library/react';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { CalendarsQuery } from '@/client/graphql/documents';
import { type ServedCalendar, startServedCalendar } from '@/client/graphql/testing/served-calendar';
import { loseConnection } from '@/client/graphql/testing/served-client';
import { globalStateStore } from '@/ui/state';
import { useEvents } from '../events/use-events';
import { toUpdateOperation, type UpdateEventRequest } from './to-update-operation';
import { updateEvent } from './update-event';
import { useComplaintSpam } from './use-complaint-spam';
import { useDeleteEvent } from './use-delete-event';

/**
 * The hours of the second occurrence. Its start is also the `recurrenceID` by which `uri` names
 * it.
 */
const second = { from: '2025-01-07T07:00:00.000Z', to: '2025-01-07T08:00:00.000Z' };
/**
 * The end is the midnight after January 8, so the window takes in all three occurrences, of
 * January 6, 7 and 8.
 */
const days = { from: new Date('2025-01-06T00:00:00Z'), to: new Date('2025-01-09T00:00:00Z') };

let page: ServedCalendar;
let uri: UpdateEventRequest['uri'];

/** Three days in a row; `uri` names the second. */
beforeEach(async () => {
  page = await startServedCalendar();
  // The input names no calendar, so the answer has to tell in which one the series was put.
  const { createEvent } = await page.host.ask(
    'mutation ($event: EventInput!) { createEvent(event: $event) { calendar { uid } } }',
    {
      event: {
        uid: 'SERIES',
        title: 'old',
        description: '',
        from: '2025-01-06T07:00:00Z',
        to: '2025-01-06T08:00:00Z',
        recurrence: { freq: 'DAILY', count: 3 },
        reminders: [{ type: 'email', interval: 60 }],
        attendees: [{ email: 'stays@example.org', role: 'REQUIRED' }],
      },
    },
  );
  uri = { uid: 'SERIES', calendar: createEvent.calendar.uid, recurrenceID: second.from };
});

/**
 * The request is spread last and replaces whole values: a test that gives `event: { title: 'new'
 * }` sends no times at all. Without `updatedFields`, everything counts as changed.
 */
function update(request: Partial<UpdateEventRequest>) {
  return updateEvent(page.client, { uri, event: { title: 'new', ...second }, ...request });
}

interface Held {
  title: string;
  color: string;
  reminders: { interval: number }[];
  attendees: { email: string; role: string }[];
  calendar: { uid: string };
}

/**
 * Asks the host directly, so the client's cache cannot stand in for what was really saved.
 */
async function readSeries(): Promise<Held[]> {
  const { events } = await page.host.ask(
    `query ($from: Time!, $to: Time!) { events(from: $from, to: $to, buildVirtual: true) {
      title color reminders { interval } attendees { email role } calendar { uid } } }`,
    days,
  );
  // Picked by title because a split gives the second half another uid.
  return events.filter(({ title }: Held) => ['old', 'new'].includes(title));
}

async function createOther(): Promise<void> {
  const calendar = { uid: 'OTHER', title: 'Другой', description: '', reminders: [], sortWeight: 9 };
  await page.host.ask(
    'mutation ($calendar: CalendarInput!) { createCalendar(calendar: $calendar) { uid } }',
    { calendar },
  );
}

describe('an edit, by what the server then holds', () => {
  it.each([
    ['ONE', [false, true, false]],
    ['FOLLOWING', [false, true, true]],
  ] as const)(
    'of the range %s changes everything for those occurrences alone',
    async (recurrenceRange, changed) => {
      const stays = { email: 'stays@example.org', role: 'REQUIRED' } as const;
      await update({
        recurrenceRange,
        color: 'red',
        reminders: [{ __typename: 'Reminder', type: 'email', interval: 900 }],
        initialAttendees: [stays],
        attendees: [{ ...stays, role: 'OPTIONAL' }, { email: 'new@example.org' }],
      });
      const series = await readSeries();
      // Each field becomes one boolean per occurrence, so a single pattern such as [false, true,
      // false] checks all five, and a field that reached too far or not far enough shows up by
      // name.
      expect({
        title: series.map(({ title }) => title === 'new'),
        color: series.map(({ color }) => color === 'red'),
        reminders: series.map(({ reminders }) => reminders[0]?.interval === 900),
        added: series.map(({ attendees }) => attendees.some(({ email }) => email === 'new@example.org')),
        role: series.map(({ attendees }) => attendees.some(({ role }) => role === 'OPTIONAL')),
      }).toEqual({ title: changed, color: changed, reminders: changed, added: changed, role: changed });
    },
  );

  // The first update makes the second day an exception, and `uri` still names that day in the next
  // one. Reminders and colour reach the whole series because the operation sends them with a null
  // `recurrenceID` for this range.
  it('of all occurrences changes the series also when it begins at an exception', async () => {
    await update({ recurrenceRange: 'ONE', event: { title: 'new' } });
    const reminders = [{ type: 'email', interval: 900 }];
    await update({ recurrenceRange: 'ALL', event: { title: 'new' }, color: 'red', reminders });
    const all = { title: 'new', color: 'red', reminders: [{ interval: 900 }] };
    expect(await readSeries()).toMatchObject([all, all, all]);
  });

  // The other inputs still name the old calendar, so a move made before them would leave them
  // looking for the series where it no longer is.
  it('of all occurrences removes and invites again, and moves the series last', async () => {
    await createOther();
    await update({
      recurrenceRange: 'ALL',
      attendees: [{ email: 'new@example.org' }],
      initialAttendees: [{ email: 'stays@example.org' }],
      deletedAttendees: ['stays@example.org'],
      reInvitedAttendees: ['new@example.org'],
      newCalendar: 'OTHER',
    });
    const series = await readSeries();
    expect(series).toMatchObject(Array(3).fill({ title: 'new', calendar: { uid: 'OTHER' } }));
    expect(series[0]?.attendees.map(({ email }) => email)).not.toContain('stays@example.org');
  });

  // The split falls on January 7. The old series keeps January 6, and the new weekly one has
  // January 7 and then January 14, which is outside the window, so two rows remain of three.
  it("of the following ones gives the new series its own rule and organizer's role", async () => {
    const organizer = { email: page.host.user, role: 'OPTIONAL' } as const;
    await update({
      recurrenceRange: 'FOLLOWING',
      recurrence: { freq: 'WEEKLY' },
      organizer,
      initialOrganizer: { ...organizer, role: 'REQUIRED' },
    });
    const roles = (await readSeries()).map(({ title, attendees }) => [
      title,
      attendees.find(({ email }) => email === organizer.email)?.role,
    ]);
    expect(roles).toEqual([
      ['old', 'REQUIRED'],
      ['new', 'OPTIONAL'],
    ]);
  });

  // The default `event` says "new", but the listed field is no part of the body, so the title has
  // to stay "old". Without its rule the series is a single event.
  it('takes the rule away without touching the body', async () => {
    await update({ uri: { ...uri, recurrenceID: null }, updatedFields: ['color'], recurrence: null });
    expect(await readSeries()).toMatchObject([{ title: 'old' }]);
  });
});

// Mounting fetches once. An update without changes returns early and leaves the count at 1;
// `refetchAnyway` makes it 2 with still no mutation sent; the failed save makes it 3.
it('sends nothing for no changes, and fetches the views again when asked to and after a failure', async () => {
  page.mount(() => useEvents(days));
  const countFetches = () => page.getSent('FetchEvents').length;
  await act(() => update({ updatedFields: [] }));
  expect(countFetches()).toBe(1);
  await act(() => update({ updatedFields: [], refetchAnyway: true }));
  expect([countFetches(), page.getSent('UpdateEvent')]).toEqual([2, []]);

  page.intercept('UpdateEvent', loseConnection);
  await act(() => expect(update({ recurrenceRange: 'ONE' })).rejects.toThrow('Network Error'));
  expect(countFetches()).toBe(3);
  // The interval is released after a refetch that `updateEvent` does not await, hence the waiting
  // here.
  await act(() => vi.waitFor(() => expect(globalStateStore.get().updatedEventIntervals).toEqual([])));
});

// Both forms must end as the same date, whatever the user's zone. The first is already in the
// stored form and is sent as it is, while the second is cast to Greenwich.
it.each([
  ['midnights of Greenwich', new Date('2025-01-07T00:00:00Z'), new Date('2025-01-08T00:00:00Z')],
  ['midnights of the device', new Date(2025, 0, 7), new Date(2025, 0, 8)],
])('sends a full day given by %s as that date', (_name, from, to) => {
  const { variables } = toUpdateOperation({ uri, event: { from, to, fullDay: true } }, 'Pacific/Auckland');
  expect(variables.event).toMatchObject({ from: '2025-01-07T00:00:00.000Z', to: '2025-01-08T00:00:00.000Z' });
});

// A failure is reported twice over, through `onError` and by the rejected promise, so a caller has
// to handle both.
it('deletes an event, and tells when there is none', async () => {
  const handlers = { onSuccess: vi.fn(), onError: vi.fn() };
  const { result } = page.mount(() => useDeleteEvent(handlers));
  await result.current({ ...uri, recurrenceRange: 'ONE' });
  expect(await readSeries()).toHaveLength(2);
  await expect(result.current({ ...uri, uid: 'GONE' })).rejects.toThrow('event was not found');
  expect([handlers.onSuccess.mock.calls.length, handlers.onError.mock.calls.length]).toEqual([1, 1]);
});

it.each([
  ['ONE', 2],
  ['FOLLOWING', 1],
  ['ALL', 0],
  ['spam', 0],
] as const)('takes what was deleted off the screens while no answer comes (%s)', async (range, left) => {
  const { result } = page.mount(() => ({
    ...useEvents(days),
    deleteEvent: useDeleteEvent(),
    complain: useComplaintSpam(),
  }));
  const countShown = () => result.current.events.filter(({ uid }) => uid === uri.uid).length;
  await vi.waitFor(() => expect(countShown()).toBe(3));
  // Set after the first count, or the three occurrences would never load. From here no refetch can
  // finish, so the drop in the count must come from the cache.
  page.intercept('FetchEvents', () => new Promise(() => undefined));
  const { uid, calendar } = uri;
  await act(() =>
    range === 'spam'
      ? result.current.complain({ uid, calendar })
      : result.current.deleteEvent({ ...uri, recurrenceRange: range }),
  );
  await vi.waitFor(() => expect(countShown()).toBe(left));
});

it('shows a series in its new calendar, with what is saved after that, while no answer comes', async () => {
  await createOther();
  // The other calendar was made through the host, so the client has to load it before the moved
  // events can show its title.
  await page.client.query({ query: CalendarsQuery });
  const { result } = page.mount(() => useEvents(days));
  const listShown = () =>
    result.current.events
      .filter(({ uid }) => uid === uri.uid)
      .map(({ title, calendar }) => `${title} in ${calendar.title}`);
  await vi.waitFor(() => expect(listShown()).toHaveLength(3));
  page.intercept('FetchEvents', () => new Promise(() => undefined));
  await act(() => update({ recurrenceRange: 'ALL', updatedFields: ['calendar'], newCalendar: 'OTHER' }));
  await vi.waitFor(() => expect(listShown()).toEqual(Array(3).fill('old in Другой')));
  // The `uri` has to name the new calendar by now, since cached events are matched by calendar
  // too.
  await act(() =>
    update({ uri: { ...uri, calendar: 'OTHER' }, recurrenceRange: 'ONE', event: { title: 'new' } }),
  );
  await vi.waitFor(() =>
    expect(listShown().sort()).toEqual(['new in Другой', ...Array(2).fill('old in Другой')]),
  );
});

it('deletes an event also when that was done before and only the answer was lost', async () => {
  const onSuccess = vi.fn();
  const { result } = page.mount(() => useDeleteEvent({ onSuccess }));
  const series = { ...uri, recurrenceID: null };
  // The request goes through and the event is deleted; what gets lost is the answer. The second
  // attempt then finds nothing to delete and must still count as a success.
  const repair = page.intercept('DeleteEvent', (_operation, pass) => pass().then(loseConnection));
  await expect(result.current(series)).rejects.toThrow('Network Error');
  repair();
  await result.current(series);
  expect(onSuccess).toHaveBeenCalledOnce();
});

// These answers carry no errors, so without the check on the name they would pass for success.
it('takes an answer that names no event for a failure', async () => {
  page.intercept('UpdateEvent', async () => ({ data: { override: null, event: null } }));
  page.intercept('DeleteEvent', async () => ({ data: { deleteEvent: null } }));
  const { result } = page.mount(() => useDeleteEvent());
  await expect(update({ recurrenceRange: 'ONE' })).rejects.toThrow('names no event');
  await expect(result.current(uri)).rejects.toThrow('names no event');
});
