/*
 * Answers invitations through the reaction hook and checks what the mounted views then show, which
 * requests went out and with what error an answer is refused. Most tests start a served calendar,
 * mount a view, take the uid, calendar and recurrenceID of one of its events and mount the hook
 * with them. Changes by the organizer go round the page's client, so the hours read from the page
 * beforehand are outdated when the answer is sent. The last two tests need no calendar: one has a
 * client with a fixed response, the other only fake timers and the state of the toasts.
 */
import { act, renderHook, waitFor } from '@testing-library/react';
import { mapValues, pick } from 'es-toolkit';
import { GraphQLError } from 'graphql';
import { expect, it, onTestFinished, vi } from 'vitest';
import type { EventURI } from '@/client/graphql/documents';
import { type ServedCalendar, startServedCalendar } from '@/client/graphql/testing/served-calendar';
import { createServedClient, loseConnection } from '@/client/graphql/testing/served-client';
import { useHasInboxEvents, useInbox, useInboxBadgeCount } from '@/client/inbox';
import type { InvitedHours } from '@/client/models';
import { MS_IN_DAY, makeDay } from '@/foundation/dates';
import { noop } from '@/foundation/functions';
import { inboxCountAtom, notifyState } from '@/ui/state';
import { useEvents } from '../events/use-events';
import { useEventReaction } from './use-event-reaction';
import { useEventReactionErrorHandler } from './use-event-reaction-error-handler';

const LIST = `query ($from: Time!, $to: Time!) {
  events(from: $from, to: $to, buildVirtual: true) { uid title from recurrenceID calendar { uid } }
}`;

/**
 * Goes through the host's control and not through the page's client, so the page is not told of
 * the change. A request that fails here ends the test at once, before it can pass for the wrong
 * reason.
 */
async function askOrganizer({ host }: ServedCalendar, query: string, variables: object) {
  const answer = await host.control('calendar/as/oleg.belov@korvalo.example', { query, variables });
  expect(answer.errors).toBeUndefined();
  return answer.data;
}

const MOVED = 'The event was moved';
/**
 * Seven days, in which a weekly series has one time. Tests that need three of them stretch the end
 * to 27 March.
 */
const week = { from: new Date('2024-03-06T00:00:00Z'), to: new Date('2024-03-13T00:00:00Z') };

it('shows an acceptance without a refetch, takes a declined event out of the view, and brings it back', async () => {
  const page = await startServedCalendar();
  const view = page.mount(() => useEvents(week)).result;
  await waitFor(() => expect(view.current.loaded).toBe(true));
  // Without a recurrenceID the answer concerns no other times, so that `isRefetchEvents: false`
  // really keeps the events from being fetched again.
  const { uid = '', calendar } =
    view.current.events.find((event) => event.status === 'NEEDS_ACTION' && !event.recurrenceID) ?? {};
  const getStatus = () => view.current.events.find((event) => event.uid === uid)?.status;
  const invitation = { uid, calendar: calendar?.uid ?? '' };
  const reaction = page.mount(() => useEventReaction(() => invitation)).result;

  await act(() => reaction.current.accept({ isRefetchEvents: false }));
  // The one request is that of the first load: the new status was written into the cache by the
  // mutation's update.
  await waitFor(() => expect([getStatus(), page.getSent('FetchEvents').length]).toEqual(['ACCEPTED', 1]));
  // A refusal does not pass `isRefetchEvents` on, so the default of true holds and a second
  // request follows.
  await act(() => reaction.current.decline({ isRefetchEvents: false, comment: 'Болею' }));
  await waitFor(() => expect([getStatus(), page.getSent('FetchEvents').length]).toEqual([undefined, 2]));
  // It has to be the same mounted hook: its ref remembers the refusal and turns `isRefetchEvents`
  // back to true. Otherwise nothing would fetch the event that has left the view.
  await act(() => reaction.current.accept({ isRefetchEvents: false }));
  await waitFor(() => expect(getStatus()).toBe('ACCEPTED'));
});

it('shows on all its times that a whole series has been answered, also while no events come', async () => {
  const page = await startServedCalendar();
  const view = page.mount(() => useEvents({ ...week, to: new Date('2024-03-27T00:00:00Z') })).result;
  await waitFor(() => expect(view.current.loaded).toBe(true));
  const { uid, recurrenceID, calendar } =
    view.current.events.find((event) => event.status === 'NEEDS_ACTION' && event.recurrenceID) ?? {};
  const getAnswers = () =>
    view.current.events.filter((event) => event.uid === uid).map(({ status }) => status);
  const invitation = { uid: uid ?? '', calendar: calendar?.uid ?? '', recurrenceID };
  const reaction = page.mount(() => useEventReaction(() => invitation)).result;
  // From here on no list of events arrives, so whatever the view shows next comes from the cache.
  page.intercept('FetchEvents', () => new Promise(noop));

  await act(() => reaction.current.accept({ isRefetchEvents: false }));
  await waitFor(() => expect(getAnswers()).toEqual(['ACCEPTED', 'ACCEPTED', 'ACCEPTED']));
  // The first load and one more, which an answer for a whole series sets off in spite of
  // `isRefetchEvents: false`. That second one never ends.
  expect(page.getSent('FetchEvents')).toHaveLength(2);
  await act(() => reaction.current.decline());
  await waitFor(() => expect(getAnswers()).toEqual([]));
});

it('asks anew how many invitations wait, and leaves the answered one in their list', async () => {
  // Sets only the date and leaves the timers real, which `waitFor` needs. The day is the one for
  // which the list below is opened.
  vi.setSystemTime(new Date('2024-03-06T09:00:00Z'));
  onTestFinished(() => void vi.useRealTimers());
  const page = await startServedCalendar();
  const poll = page.mount(() => useHasInboxEvents({ withEventsCount: true })).result;
  await waitFor(() => expect(poll.current).toMatchObject({ eventsCount: 2, loading: false }));
  const list = page.mount(() => useInbox(makeDay(2024, 3, 6))).result;
  const getRows = () =>
    list.current.days.flatMap((day) => [...day.fullDayEvents, ...day.currentAndFutureEvents]);
  await waitFor(() => expect(getRows()).toHaveLength(2));
  const { uid = '', calendar = '' } = getRows().find((row) => !row.recurrenceId) ?? {};
  const reaction = page.mount(() => useEventReaction(() => ({ uid, calendar }))).result;

  await act(() => reaction.current.maybe({ isRefetchEvents: false }));
  // One of the two invitations is answered, so the count falls from 2 to 1, both in the hook and
  // in the shared atom.
  await waitFor(() => expect([poll.current.eventsCount, inboxCountAtom.get()]).toEqual([1, 1]));
  // After an answer only the queries for the count are asked again. The list was fetched once and
  // keeps both rows.
  expect([getRows().length, page.getSent('FetchInbox').length]).toEqual([2, 1]);
});

it('shows the answer also where the list came before the number of those that wait', async () => {
  vi.setSystemTime(new Date('2024-03-06T09:00:00Z'));
  onTestFinished(() => void vi.useRealTimers());
  const page = await startServedCalendar();
  const list = page.mount(() => useInbox(makeDay(2024, 3, 6))).result;
  const getRows = () =>
    list.current.days.flatMap((day) => [...day.fullDayEvents, ...day.currentAndFutureEvents]);
  await waitFor(() => expect(getRows()).toHaveLength(2));
  // Set only after the rows have come: the list can no longer be fetched anew, and the status must
  // reach it through the cache.
  page.intercept('FetchInbox', () => new Promise(noop));
  // The atom is shared by the tests of this module. Emptied, it can get its 2 only from the hook
  // mounted next.
  inboxCountAtom(null);
  page.mount(() => useInboxBadgeCount());
  await waitFor(() => expect(inboxCountAtom.get()).toBe(2));
  const { uid = '', calendar = '' } = getRows().find((row) => !row.recurrenceId) ?? {};
  const reaction = page.mount(() => useEventReaction(() => ({ uid, calendar }))).result;

  await act(() => reaction.current.maybe({ isRefetchEvents: false }));
  await waitFor(() => expect(getRows().find((row) => row.uid === uid)?.eventStatus).toBe('TENTATIVE'));
});

it.each([
  ['waits for an answer', 'Показ новой версии'],
  ['was accepted for another day', 'Разговор о планах'],
  ['has gone to another weekday with its series', 'Встреча команды'],
  ['was moved after the first attempt', 'Показ новой версии', 1],
])('gives no answer to hours that nobody has seen: to a meeting that %s', async (_name, title, lost = 0) => {
  // The default of 0 for `lost` means that the meeting moves before the answer is given. With 1 it
  // moves while the first attempt is under way. The same number is how many answers may have been
  // sent in the end.
  const page = await startServedCalendar();
  const view = page.mount(() => useEvents(week)).result;
  await waitFor(() => expect(view.current.loaded).toBe(true));
  const event = view.current.events.find((each) => each.title === title);
  const { uid = '', recurrenceID } = event ?? {};
  const uri = { uid, calendar: event?.calendar.uid ?? '', recurrenceID };
  const { readHours, decline } = page.mount(() => useEventReaction(() => uri)).result.current;
  // Read before the organizer moves anything, as these are the hours the person has seen.
  const hours = readHours();

  const { events } = await askOrganizer(page, LIST, week);
  const own = events.find((each: { title: string }) => each.title === title);
  // Adds 24 hours: 2024-03-08T13:00:00Z becomes 2024-03-09T13:00:00.000Z.
  const moveByDay = (time = '') => new Date(Date.parse(time) + MS_IN_DAY).toISOString();
  const move = () =>
    askOrganizer(
      page,
      'mutation ($uri: EventURI!, $event: UpdateEventInput!) { updateEvent(uri: $uri, event: $event, recurrenceRange: ALL) { uid } }',
      {
        uri: { uid: own.uid, calendar: own.calendar.uid, recurrenceID },
        event: { from: moveByDay(hours?.from), to: moveByDay(hours?.to) },
      },
    );
  // The first attempt is sent, then the meeting moves and the connection drops. The next attempt
  // asks for the newest hours first and is refused before it sends a second mutation.
  if (lost) page.intercept('ReactEvent', () => move().then(loseConnection));
  else await move();
  await expect(decline({ hours })).rejects.toThrow(MOVED);
  expect(page.getSent('ReactEvent')).toHaveLength(lost);
});

/** One time of a series to which the person is invited, with its organizer's own copy. */
async function openMeeting(index: number) {
  // `times` is a function because the view changes during a test, whereas `own` is the organizer's
  // list as it was at the start. `index` chooses the time that is answered, counted from 0.
  const page = await startServedCalendar();
  const span = { ...week, to: new Date('2024-03-27T00:00:00Z') };
  const view = page.mount(() => useEvents(span)).result;
  await waitFor(() => expect(view.current.loaded).toBe(true));
  const isMeant = ({ title }: { title: string }) => title === 'Встреча команды';
  const times = () => view.current.events.filter(isMeant);
  const { uid = '', calendar, recurrenceID } = times()[index] ?? {};
  const uri = { uid, calendar: calendar?.uid ?? '', recurrenceID };
  const reaction = page.mount(() => useEventReaction(() => uri)).result.current;
  const { events } = await askOrganizer(page, LIST, span);
  return { page, times, uri, reaction, own: events.filter(isMeant) };
}

it('lets nobody refuse a meeting that was handed over to them while it stood on their screen', async () => {
  const { page, times, uri, reaction, own } = await openMeeting(0);
  await act(() => reaction.accept());
  // Read after the acceptance and before the handover. The handover leaves from and to alone, but
  // `isOrganizer`, which is read along with them, no longer fits.
  const hours = reaction.readHours();
  const { email: user } = await page.host.control('token');
  await askOrganizer(
    page,
    'mutation ($uri: EventURI!, $user: String!) { changeOrganizer(uri: $uri, user: $user) { email } }',
    { uri: { uid: uri.uid, calendar: own[0].calendar.uid }, user },
  );
  await act(() => expect(reaction.decline({ hours })).rejects.toThrow('The event was changed'));
  // The failed answer makes the page fetch its events again, which brings the new organizer. The
  // earlier acceptance still stands.
  await waitFor(() => expect(times()[0]).toMatchObject({ isOrganizer: true, status: 'ACCEPTED' }));
});

it('answers a series but for the time that was moved by itself, and asks for that one anew', async () => {
  const { page, times, uri, reaction, own } = await openMeeting(0);
  const { readHours, accept } = reaction;
  const hours = readHours();
  // Without a recurrenceRange only the first time moves, from 16 to 17 o'clock. `pick` leaves
  // `isOrganizer` out of the event's input.
  await askOrganizer(
    page,
    'mutation ($uri: EventURI!, $event: UpdateEventInput!) { updateEvent(uri: $uri, event: $event) { uid } }',
    {
      uri: { ...uri, calendar: own[0].calendar.uid },
      event: mapValues(pick({ from: '', to: '', ...hours }, ['from', 'to']), (time) =>
        time.replace('T16', 'T17'),
      ),
    },
  );
  // The call fails for the moved time, yet the hook then answers the series on its own and fetches
  // the events, whatever `isRefetchEvents` says.
  await act(() => expect(accept({ hours, isRefetchEvents: false })).rejects.toThrow(MOVED));
  await waitFor(() =>
    expect(times().map(({ status }) => status)).toEqual(['NEEDS_ACTION', 'ACCEPTED', 'ACCEPTED']),
  );
});

it.each([0, 1])(
  'answers all times that the screen shows in a series, also those that others have just made one of their own: from time %i',
  async (index) => {
    const { page, times, uri, reaction, own } = await openMeeting(index);
    const { readHours, accept } = reaction;
    // Splits the series at its second time: the first keeps its uid, the other two get a new one.
    // Only the description changes, so the hours still fit and the answer is not refused.
    await askOrganizer(
      page,
      `mutation ($uri: EventURI!, $event: UpdateEventInput!) {
      updateEvent(uri: $uri, event: $event, recurrenceRange: FOLLOWING) { uid }
    }`,
      {
        uri: { uid: uri.uid, calendar: own[1].calendar.uid, recurrenceID: own[1].recurrenceID },
        event: { description: 'Повестка' },
      },
    );
    await act(() => accept({ hours: readHours(), isRefetchEvents: false }));
    // Two uids show that the view has learned of the split. The statuses are compared only after
    // that, since the old list could have all three accepted under one uid.
    await waitFor(() => expect(new Set(times().map((event) => event.uid)).size).toBe(2));
    expect(times().map(({ status }) => status)).toEqual(['ACCEPTED', 'ACCEPTED', 'ACCEPTED']);
  },
);

/**
 * Gets the organizer's own address of the time, and gives the arguments that `askOrganizer` takes
 * after the page.
 */
type Deed = (uri: EventURI, hours: InvitedHours | null) => [query: string, variables: object];

const moveLater: Deed = (uri, hours) => [
  `mutation ($uri: EventURI!, $event: UpdateEventInput!) {
    updateEvent(uri: $uri, event: $event, recurrenceRange: FOLLOWING) { uid }
  }`,
  {
    uri,
    event: mapValues(pick({ from: '', to: '', ...hours }, ['from', 'to']), (time) =>
      time.replace('T16', 'T17'),
    ),
  },
];
const cancelLater: Deed = (uri) => [
  'mutation ($event: DeleteEventInput!) { deleteEvent(event: $event) { uid } }',
  { event: { ...uri, recurrenceRange: 'FOLLOWING' } },
];
const GONE = 'event was not found';

/** The organizer has a second series of that name on the same days. */
it.each([
  ['goes to another hour with all that follow', 1, moveLater, MOVED],
  ['goes there with the whole series', 0, moveLater, MOVED],
  ['is cancelled with all that follow', 1, cancelLater, GONE],
  ['is cancelled with the whole series', 0, cancelLater, GONE],
])('tells whoever answers for a time that it %s', async (_name, index, deed, expected) => {
  const page = await startServedCalendar();
  const title = 'Встреча команды';
  // Same title, same weekday, but at 5 o'clock UTC instead of 13. A search by title alone would
  // find this series too.
  const twin = {
    uid: 'TWIN',
    title,
    description: '',
    from: '2024-03-08T05:00:00Z',
    to: '2024-03-08T06:00:00Z',
  };
  const guests = { attendees: [{ email: page.host.user, role: 'REQUIRED' }] };
  await askOrganizer(page, 'mutation ($input: EventInput!) { createEvent(event: $input) { uid } }', {
    input: { ...twin, ...guests, recurrence: { freq: 'WEEKLY' } },
  });
  const span = { ...week, to: new Date('2024-03-27T00:00:00Z') };
  const view = page.mount(() => useEvents(span)).result;
  await waitFor(() => expect(view.current.loaded).toBe(true));
  // The hour tells the two series apart, in the person's list as well as in the organizer's.
  const isMeant = (event: { title: string; from: string }) =>
    event.title === title && new Date(event.from).getUTCHours() === 13;
  const invited = view.current.events.filter(isMeant)[index];
  const uri = {
    uid: invited?.uid ?? '',
    calendar: invited?.calendar.uid ?? '',
    recurrenceID: invited?.recurrenceID,
  };
  const { readHours, decline } = page.mount(() => useEventReaction(() => uri)).result.current;
  const hours = readHours();

  // Listed before the deed, while the same index still means the same time in both lists.
  const { events } = await askOrganizer(page, LIST, span);
  const { uid, calendar, recurrenceID } = events.filter(isMeant)[index];
  await askOrganizer(page, ...deed({ uid, calendar: calendar.uid, recurrenceID }, hours));
  await expect(decline({ hours })).rejects.toThrow(expected);
  // The refusal comes before the mutation, so no answer has left the page.
  expect(page.getSent('ReactEvent')).toEqual([]);
});

it('sends an answer that replaces another one after it, also from another page', async () => {
  const page = createServedClient(async () => ({ data: { reactEvent: { uid: 'a', status: 'ACCEPTED' } } }));
  const open = () => page.mount(() => useEventReaction(() => ({ uid: 'a', calendar: 'b' }))).result.current;
  // Two hooks mounted apart share nothing but the uid, by which answers are put in turn.
  const [{ accept }, { decline }] = [open(), open()];
  const getAnswers = () => page.getSent('ReactEvent').map(({ variables }) => variables.input.status);
  let fail = noop;
  page.intercept(
    'ReactEvent',
    () => new Promise((resolve) => (fail = () => resolve({ errors: [new GraphQLError('lost')] }))),
  );
  // The expectations are attached at once, so neither rejection goes unhandled while the test
  // waits.
  const answers = [accept(), decline()].map((answer) => expect(answer).rejects.toThrow('lost'));
  await waitFor(() => expect(getAnswers()).toEqual(['ACCEPTED']));
  await act(async () => fail());
  await waitFor(() => expect(getAnswers()).toEqual(['ACCEPTED', 'DECLINED']));
  // `fail` now belongs to the second request, since each intercepted one replaces it.
  await act(async () => fail());
  await Promise.all(answers);
});

it('offers a failed answer again until somebody has seen it', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  // The refusals of other tests have been told.
  notifyState.set(() => ({ messages: [], actionQueue: [], processingAction: null }));
  const { result } = renderHook(() => useEventReactionErrorHandler());
  result.current(new Error('lost'), noop);
  // A whole minute passes, and the toast is still there because the handler asks for one that
  // stays.
  vi.advanceTimersByTime(60_000);
  expect(notifyState.get().messages).toHaveLength(1);
});
