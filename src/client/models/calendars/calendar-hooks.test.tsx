/*
 * Runs the calendar hooks against a served calendar whose requests can be counted, held back or
 * made to fail. Each test gets a fresh `page`; those about saving and deleting mostly begin with
 * `openScreen`, which mounts the lists and the mutations together and creates the TRIPS calendar.
 * The tests then compare what the hooks show with what was sent, because much of the behaviour
 * lies in requests that must not be made.
 */
import { act, waitFor } from '@testing-library/react';
import { GraphQLError } from 'graphql';
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { reportQueriesUpdated } from '@/client/graphql';
import { type ServedCalendar, startServedCalendar } from '@/client/graphql/testing/served-calendar';
import { loseConnection } from '@/client/graphql/testing/served-client';
import { createOpenPromise } from '@/foundation/async';
import { globalStateStore } from '@/ui/state';
import { changeCalendarErrors, createCalendarErrors } from '../errors/calendar-errors';
import { useCurrentUser } from '../user/use-current-user';
import { type NewCalendar, useCreateCalendar, useUpdateCalendar } from './calendar-mutations';
import { publicCalendars } from './calendar-settings.generated';
import { buildPublicCalendarsBatch } from './public-calendars-batch';
import { useCalendarOptions } from './use-calendar-options';
import { useCalendar, useCalendars, useDetailedCalendars, useLatestCalendar } from './use-calendars';
import { useDeleteCalendar } from './use-delete-calendar';
import { useSaveCalendar } from './use-save-calendar';

const OLEG = 'oleg.belov@korvalo.example';
const OLGA = 'olga.krylova@korvalo.example';
const trips: NewCalendar = { uid: 'TRIPS', title: 'Поездки', description: '', reminders: [], sortWeight: 9 };
const entry = (email: string, access: 'READ' | 'WRITE' = 'READ') => ({ user: { email, name: null }, access });

let page: ServedCalendar;

beforeEach(async () => {
  page = await startServedCalendar();
});

afterEach(() => vi.restoreAllMocks());

/**
 * Lists and mutations share one mounted component, so a test sees in `result` how a mutation
 * changes the lists. `failure` is what the creation rejected with, or undefined.
 */
async function openScreen(calendar: NewCalendar = trips) {
  const { result } = page.mount(() => ({
    list: useCalendars().calendars,
    trips: useDetailedCalendars().data?.find(({ uid }) => uid === trips.uid),
    ...useCreateCalendar(),
    ...useDeleteCalendar(),
    ...useSaveCalendar(),
  }));
  await waitFor(() => expect(result.current.list).not.toEqual([]));
  // The rejection is turned into a value: a calendar may exist although its creation rejected over
  // an attendee, and the test must go on to look at it.
  const failure = await act(() =>
    result.current.createCalendar(calendar).then(
      () => undefined,
      (error: unknown) => error,
    ),
  );
  await waitFor(() => expect(result.current.trips).toBeDefined());
  // Resolves with the error instead of rejecting, so undefined or a result means success. The old
  // calendar is passed in by the test and may differ from what the server holds.
  const save = (oldCalendar: object, newCalendar: object) =>
    act(() =>
      result.current
        .updateCalendar({ uid: trips.uid, oldCalendar, newCalendar })
        .catch((error: unknown) => error),
    );
  return { result, failure, save };
}

it('shows a calendar that was made for only some of its attendees, and names the others', async () => {
  const attendees = [
    { email: OLEG, access: 'READ' },
    { email: 'nobody@example.org', name: 'никто', access: 'READ' },
  ] as const;
  // OLEG can be added and the other cannot, yet `openScreen` still finds the calendar in the
  // detailed list. The message uses the name given with the attendee, with a capital first letter,
  // and offers no retry, which would create a second calendar.
  const { failure } = await openScreen({ ...trips, attendees });
  expect(createCalendarErrors.getErrorData(failure)).toEqual({
    errorText: 'Никто пока не пользуется Календарем Korvalo',
    allowRetry: false,
  });
});

it('saves only what has changed, with the attendees in the same request', async () => {
  const { result, save } = await openScreen({ ...trips, attendees: [{ email: OLEG, access: 'READ' }] });
  const before = { title: 'Поездки', description: '', attendees: [entry(OLEG)] };
  // Equal records must send nothing; the list of sent requests below, with its single entry,
  // covers this save too.
  expect(await save(before, before)).toBeUndefined();

  // Title and guests change together here. The variables hold only the title, and the guests
  // travel in the same UpdateCalendar request, which is why the next save's
  // UpdateCalendarAttendees is the first and only one.
  await save(before, { ...before, title: 'Отпуск', attendees: [entry(OLGA)] });
  expect(page.getSent('UpdateCalendar').map(({ variables }) => variables.calendar)).toEqual([
    { title: 'Отпуск' },
  ]);
  await save({ attendees: [entry(OLGA)] }, { attendees: [entry(OLGA, 'WRITE')] });
  expect(page.getSent('UpdateCalendarAttendees')).toHaveLength(1);
  await waitFor(() => {
    const { title, attendees = [] } = result.current.trips ?? {};
    // The user's own entry is taken out, so that only the invited guests are compared.
    const guests = attendees.filter(({ user }) => user.email !== page.host.user);
    expect([title, guests]).toMatchObject(['Отпуск', [{ user: { email: OLGA }, access: 'WRITE' }]]);
  });
});

it('names the attendee whom a save could not add', async () => {
  const { save } = await openScreen();
  // No name is known for this attendee, so the message falls back to the email, again with a
  // capital first letter.
  const failure = await save({ attendees: [] }, { attendees: [entry(OLEG), entry('nobody@example.org')] });
  expect(changeCalendarErrors.getErrorData(failure).errorText).toBe(
    'Nobody@example.org пока не пользуется Календарем Korvalo',
  );
});

// The first case changes a field of the calendar and the second only its guests. Both must end in
// the same message, whichever part of the save finds the calendar gone.
it.each([
  ['a new title', { title: 'Отпуск', attendees: [] }],
  ['another guest', { title: 'Поездки', attendees: [entry(OLEG)] }],
])('tells of a save whose calendar is gone by now, and offers no other (%s)', async (_name, newCalendar) => {
  const { result } = page.mount(() => useSaveCalendar());
  const oldCalendar = { title: 'Поездки', attendees: [] };
  const failure = await act(() =>
    result.current.updateCalendar({ uid: 'GONE', oldCalendar, newCalendar }).catch((error: unknown) => error),
  );
  expect(changeCalendarErrors.getErrorData(failure)).toEqual({
    errorText: 'Возможно, календарь удалили или закрыли к нему доступ',
    allowRetry: false,
  });
});

it('asks nobody again whom another device has asked since the form was opened', async () => {
  const { save } = await openScreen({ ...trips, attendees: [{ email: OLEG, access: 'READ' }] });
  // The server already holds OLEG with READ, while the form's old list is empty. Judged by that
  // list he would be added; judged by the stored one nothing is left to do, so no request may go
  // out.
  await save({ attendees: [] }, { attendees: [entry(OLEG)] });
  expect(page.getSent('UpdateCalendarAttendees')).toEqual([]);
});

it('shows no link that was withdrawn with only the answer lost', async () => {
  const { result } = page.mount(() => ({ list: useCalendars().calendars, ...useUpdateCalendar() }));
  const getToken = () => result.current.list.find(({ uid }) => uid === 'WORK')?.sharingToken?.token;
  await waitFor(() => expect(getToken()).toBeTruthy());
  // The server carries out the change first and the connection fails afterwards. The page
  // therefore hears of a failure although the link is gone, and must not go on showing the old
  // token.
  page.intercept('UpdateCalendar', (_operation, pass) => pass().then(loseConnection));
  const withdrawal = { sharingToken: { token: '', access: 'READ' } } as const;
  await act(() => result.current.updateCalendar('WORK', withdrawal).catch(String));
  await waitFor(() => expect(getToken()).toBeFalsy());
});

it.each([
  ['a late refusal', { state: 'error', data: new Error('no') }],
  ['late that its calendar is gone', { state: 'error', data: new Error('no_access') }],
])("hears %s for its own save, not for another calendar's", async (_name, response) => {
  const { save } = await openScreen();
  const outcomes: boolean[] = [];
  // The foreign answer comes first and must leave the save alone; the own one must make it fail.
  // The titles differ so that both saves have a change to send.
  for (const [isOwn, title] of [
    [false, 'b'],
    [true, 'c'],
  ] as const) {
    const stop = page.intercept('UpdateCalendar', (sent, pass) => {
      // The copy with an empty context stands for another save's operation: it has the same name
      // and variables but lacks what the context would tell about its origin.
      const operation = isOwn ? sent : { ...sent, getContext: () => ({}) };
      reportQueriesUpdated({
        reason: { type: 'online-resp', action: 'UpdateCalendar', operation, response },
      });
      // The request itself still goes through, so an error can come only from the answer reported
      // just before.
      return pass();
    });
    outcomes.push((await save({ title: 'a' }, { title })) instanceof Error);
    stop();
  }
  expect(outcomes).toEqual([false, true]);
});

it('takes a calendar off the lists before the server answers, and back when that fails', async () => {
  const { result } = await openScreen();
  const isListed = () => result.current.list.some(({ uid }) => uid === trips.uid);
  const refusal = createOpenPromise<void>();
  // The answer is held until `refusal` is resolved, which leaves time to see the lists without the
  // calendar. The request is never passed on, so the server keeps the calendar.
  const reconnect = page.intercept('DeleteCalendar', () => refusal.promise.then(loseConnection));
  // Not awaited, as the deletion cannot settle before `refusal` is resolved further down.
  act(() => void result.current.deleteCalendar(trips.uid).catch(String));
  await waitFor(() => expect([isListed(), result.current.trips]).toEqual([false, undefined]));
  refusal.resolve();
  await waitFor(() => expect(isListed()).toBe(true));

  reconnect();
  // Counted after the failed attempt, so that only requests caused by the successful deletion
  // would show. There must be none: the calendar leaves the list without the list being fetched
  // again.
  const fetches = page.getSent('CalendarsQuery').length;
  await act(() => result.current.deleteCalendar(trips.uid));
  await waitFor(() => expect(isListed()).toBe(false));
  expect(page.getSent('CalendarsQuery')).toHaveLength(fetches);
});

it.each([
  ['CalendarsQuery', loseConnection],
  ['UserQuery', async () => ({ errors: [new GraphQLError('internal')] })],
])('goes on asking for what a form waits for (%s)', async (operation, refuse) => {
  // Only intervals are faked. Their clock also moves with real time, so waiting still works, while
  // the ten seconds below are skipped in one step.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'], shouldAdvanceTime: true });
  onTestFinished(() => void vi.useRealTimers());
  const reconnect = page.intercept(operation, refuse);
  const { result } = page.mount(() => {
    const errors = [useDetailedCalendars().error, useCurrentUser().error];
    return { ...useCalendarOptions('create'), hasFailed: errors.some(Boolean) };
  });
  await waitFor(() => expect(result.current.hasFailed).toBe(true));
  reconnect();
  act(() => void vi.advanceTimersByTime(10_000));
  await waitFor(() => expect(result.current.selectedCalendar).toBeDefined());
  // One refused request and one repeated: asking must neither stop after a failure nor go on once
  // there is an answer.
  expect(page.getSent(operation)).toHaveLength(2);
});

it('waits for the server with a calendar for a form, although the cache knows one', async () => {
  // This hook fills the cache first. Without it, the second request below would prove nothing
  // about a known calendar.
  const known = page.mount(() => useCalendar('WORK')).result;
  await waitFor(() => expect(known.current.calendar).toBeDefined());
  const latest = page.mount(() => useLatestCalendar('WORK')).result;
  await waitFor(() => expect(latest.current.calendar).toBeDefined());
  // One request from each hook: the second asked the server although the first had already brought
  // the calendar.
  expect(page.getSent('Calendar')).toHaveLength(2);
});

it('gives a new event without a calendar the first one offered, and remembers it', async () => {
  const { result } = page.mount(() => useCalendarOptions('create', 'unknown'));
  await waitFor(() => expect(result.current.selectedCalendar).toBeDefined());
  // No calendar has the uid 'unknown', so the selection must fall to the first option and be
  // written to the global state as well.
  const uid = result.current.options[0]?.value;
  expect(result.current.selectedCalendar?.uid).toBe(uid);
  await waitFor(() => expect(globalStateStore.get().activeCalendarUid).toBe(uid));
});

it('subscribes to and leaves public calendars while it ends the tutorial', async () => {
  const { data } = await page.client.query({ query: publicCalendars, variables: { extendedList: true } });
  const uid = data.publicCalendars[data.publicCalendars.length - 1]?.uid ?? '';
  // The fields are numbered from 0 within each batch, hence `subscribeToPublicCalendar0` and
  // `deleteCalendar0`. The same request also sets the tutorial's state.
  const send = (subscribed: string[], removed: string[]) =>
    page.client.mutate({
      mutation: buildPublicCalendarsBatch(subscribed, removed),
      variables: { tutorial: 'COMPLETED' },
    });
  expect((await send([uid], [])).data).toMatchObject({ subscribeToPublicCalendar0: { uid } });
  expect((await send([], [uid])).data).toMatchObject({
    deleteCalendar0: true,
    updateUser: { tutorial: 'COMPLETED' },
  });
});
