/*
 * Runs useEvents against a served calendar that is started anew for each test, so that its
 * queries, the cache and the server's answers are tried together. Interceptors hold back, fail or
 * pass on operations, and getSent tells what went out. Tests that begin with show have their first
 * answer before they go on; those that mount by hand either intercept that first request or expect
 * none.
 */
import { gql } from '@apollo/client/core';
import { act, waitFor } from '@testing-library/react';
import { addDays } from 'date-fns';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { getEventCacheId } from '@/client/graphql';
import { FetchEventsLite } from '@/client/graphql/documents';
import { type ServedCalendar, startServedCalendar } from '@/client/graphql/testing/served-calendar';
import { loseConnection } from '@/client/graphql/testing/served-client';
import { refetchActiveQueries, useDeleteCalendar } from '@/client/models';
import { createOpenPromise, sleep } from '@/foundation/async';
import { type EventsOptions, useEvents } from './use-events';

let page: ServedCalendar;

beforeEach(async () => {
  page = await startServedCalendar();
});

afterEach(() => vi.restoreAllMocks());

/**
 * Months count from zero, so getDay(6) runs from midnight on 6 March 2024, a Wednesday, to the
 * next midnight, local time.
 */
function getDay(day: number): EventsOptions {
  const from = new Date(2024, 2, day);
  return { from, to: addDays(from, 1) };
}

async function show(options: EventsOptions) {
  const view = page.mount((props: EventsOptions) => useEvents(props), options);
  // Both flags are needed: the cache alone can make a view loaded while its request is still on
  // the way.
  await waitFor(() => expect(view.result.current).toMatchObject({ loading: false, loaded: true }));
  return view;
}

function setHidden(isHidden: boolean): void {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(isHidden);
  // The mocked getter tells nobody of the change, so the event has to be dispatched as well.
  act(() => void document.dispatchEvent(new Event('visibilitychange')));
}

it('asks for the first and the last of a run of swipes, and never shows another day meanwhile', async () => {
  const { result, rerender } = await show(getDay(6));
  const seen = result.current.events;
  const slow = createOpenPromise<void>();
  // Only the 7th is held back, so its answer arrives after that of the 11th, the day shown by
  // then.
  page.intercept('FetchEvents', ({ variables }, pass) =>
    variables.from === getDay(7).from.toISOString() ? slow.promise.then(pass) : pass(),
  );

  for (const day of [7, 8, 11]) {
    rerender(getDay(day));
    const { from, to } = getDay(day);
    // An event that merely overlaps the day may show, since the cache can know a long one already.
    // Whatever ends by its start or begins at its end belongs to another day.
    expect(
      result.current.events.filter((event) => new Date(event.to) <= from || new Date(event.from) >= to),
    ).toEqual([]);
    expect(result.current.loading).toBe(true);
  }
  await waitFor(() => expect(result.current.loading).toBe(false));
  const monday = result.current.events;
  await act(async () => {
    slow.resolve();
    await sleep(100);
  });
  // The same array, not just an equal one: the late answer for the 7th must not touch what is
  // shown.
  expect(result.current.events).toBe(monday);
  const askedDays = page.getSent('FetchEvents').map(({ variables }) => new Date(variables.from).getDate());
  // The debounce sends the 7th at once as the leading value. The 8th is replaced by the 11th
  // before the wait is over, so it is never asked for.
  expect(askedDays).toEqual([6, 7, 11]);

  rerender(getDay(6));
  expect(result.current).toMatchObject({ showLoading: false, events: seen });
});

it('keeps unchanged events and the days seen before over a refetch', async () => {
  const { result, rerender } = await show(getDay(7));
  const thursday = result.current.events;
  rerender(getDay(6));
  await waitFor(() => expect(result.current.loading).toBe(false));
  const before = result.current.events;
  await act(() => refetchActiveQueries(page.client, ['FetchEvents']));
  // An answer with the same content has to leave the very same array.
  expect(result.current.events).toBe(before);

  const changed = before.find(({ isOrganizer, recurrenceID }) => isOrganizer && !recurrenceID);
  // Goes to the host and not through the page's client, so the list learns of the change only by
  // the refetch below.
  await page.host.ask(
    'mutation ($uri: EventURI!) { updateEvent(uri: $uri, event: { title: " " }) { uid } }',
    {
      uri: { uid: changed?.uid, calendar: changed?.calendar.uid },
    },
  );
  await act(() => result.current.refetch());
  await waitFor(() =>
    expect(result.current.events.filter((event) => !before.includes(event))).toMatchObject([
      { title: 'Без названия' },
    ]),
  );

  // With no answer ever coming, the 7th can only be shown from what the cache kept over the
  // refetches.
  page.intercept('FetchEvents', () => new Promise(() => undefined));
  rerender(getDay(7));
  expect(new Set(result.current.events)).toEqual(new Set(thursday));
});

it('keeps showing a day while an event that only the light query knows is fetched in full', async () => {
  const { result } = await show(getDay(6));
  const before = result.current.events;
  const event = { uid: 'NEW', title: 'Новое', description: '', from: getDay(6).from, to: getDay(6).to };
  await page.host.ask('mutation ($event: EventInput!) { createEvent(event: $event) { uid } }', { event });
  const full = createOpenPromise<void>();
  // Holds the full query, so the cache has the new event with the light query's fields only.
  page.intercept('FetchEvents', (_operation, pass) => full.promise.then(pass));

  const dots = page.mount(() =>
    useEvents({ ...getDay(6), query: FetchEventsLite, fetchPolicy: 'network-only' }),
  );
  await waitFor(() => expect(dots.result.current.loaded).toBe(true));
  expect(result.current.events).toBe(before);
  // One that comes back has nothing to keep, and shows what the cache knows.
  const later = page.mount(() => useEvents(getDay(6))).result;
  // The events are the part that the cache can read in full; without an answer of its own this
  // view is not loaded.
  expect(later.current).toMatchObject({ events: before, loaded: false });
  full.resolve();
  await waitFor(() => expect(result.current.events).toHaveLength(before.length + 1));
});

it('waits for its answer when a lighter one comes first, and then asks for what that one knew more', async () => {
  const found = createOpenPromise<void>();
  const answer = createOpenPromise<void>();
  const event = { uid: 'NEW', title: 'Новое', description: '', from: getDay(6).from, to: getDay(6).to };
  page.intercept('FetchEvents', async (_operation, pass) => {
    // The server answers before the event is created and only the delivery waits, so this answer
    // lacks the new event.
    const result = await pass();
    found.resolve();
    await answer.promise;
    return result;
  });
  const { result } = page.mount(() => useEvents(getDay(6)));
  const showDots = async () => {
    const dots = page.mount(() =>
      useEvents({ ...getDay(6), query: FetchEventsLite, fetchPolicy: 'network-only' }),
    );
    await waitFor(() => expect(dots.result.current.loaded).toBe(true));
    // Leaves time for an unwanted FetchEvents to go out before the requests are counted.
    await act(() => sleep(20));
    return dots.result.current.events.length;
  };
  const before = await showDots();
  await found.promise;
  await page.host.ask('mutation ($event: EventInput!) { createEvent(event: $event) { uid } }', { event });
  expect(await showDots()).toBe(before + 1);
  expect(page.getSent('FetchEvents')).toHaveLength(1);
  answer.resolve();
  await waitFor(() => expect(result.current.events).toHaveLength(before + 1));
  // The second request fetches the event that the first answer did not have.
  expect(page.getSent('FetchEvents')).toHaveLength(2);
});

it('tells of each failure once and recovers by a refetch', async () => {
  const onError = vi.fn();
  const reconnect = page.intercept('FetchEvents', loseConnection);
  const { result } = page.mount(() => useEvents({ ...getDay(6), onError }));
  await waitFor(() => expect(result.current.error).toBeDefined());
  expect(onError).toHaveBeenCalledTimes(1);
  await act(async () => expect(await result.current.refetch()).toBeUndefined());
  // One call for the first load and one for the refetch; a failure told by both the query and
  // refetch would make three.
  expect(onError).toHaveBeenCalledTimes(2);

  reconnect();
  await act(() => result.current.refetch());
  await waitFor(() => expect(result.current).toMatchObject({ error: undefined, loaded: true }));
});

it('takes a part of the days for no answer, also when another question fails and an event changes', async () => {
  const { result, rerender } = await show(getDay(7));
  const answer = createOpenPromise<never>();
  page.intercept('FetchEvents', () => answer.promise);
  // Two days are wanted now, and the cache has an answer for the first only.
  rerender({ ...getDay(7), to: getDay(8).to });
  expect(result.current).toMatchObject({ loading: true, loaded: false });
  const refetching = result.current.refetch();
  // Fails the request of the longer interval and the refetch alike, as both wait for this promise.
  answer.reject(new Error('Network Error'));
  await act(() => refetching);

  const { cache } = page.client;
  const [event] = result.current.events;
  const data = { __typename: 'Event', title: 'Новое' };
  const id = event && getEventCacheId(event);
  // Changes the cache without a request; the new render must not turn the partial list into a
  // loaded one.
  act(() => void cache.writeFragment({ id, fragment: gql`fragment Title on Event { title }`, data }));
  await waitFor(() => expect(result.current.events[0]).toMatchObject({ title: 'Новое' }));
  expect(result.current).toMatchObject({ loading: false, loaded: false, error: expect.anything() });
});

it('asks again by itself, and once, when the network is back', async () => {
  const reconnect = page.intercept('FetchEvents', loseConnection);
  const { result } = page.mount(() => useEvents(getDay(6)));
  await waitFor(() => expect(result.current.error).toBeDefined());
  reconnect();
  act(() => void window.dispatchEvent(new Event('online')));
  await waitFor(() => expect(result.current).toMatchObject({ error: undefined, loaded: true }));
  act(() => void window.dispatchEvent(new Event('online')));
  // The failed request and one retry: the second online event finds no error and adds nothing.
  expect(page.getSent('FetchEvents')).toHaveLength(2);
});

it('takes a refetch that was aborted by leaving for no failure', async () => {
  const onError = vi.fn();
  const { result, unmount } = await show({ ...getDay(6), onError });
  page.intercept('FetchEvents', () => new Promise(() => undefined));
  const refetching = result.current.refetch();
  // Lets the request get on its way, so that leaving aborts it.
  await sleep(10);
  unmount();
  expect(await refetching).toBeUndefined();
  expect(onError).not.toHaveBeenCalled();
});

it('polls only while the page is visible, and asks at once when it comes back', async () => {
  await show({ ...getDay(6), pollInterval: 150 });
  const count = () => page.getSent('FetchEvents').length;
  await waitFor(() => expect(count()).toBeGreaterThan(1));
  setHidden(true);
  const whenHidden = count();
  // Longer than two poll intervals of 150 ms, so polling that went on would show in the count.
  await act(() => sleep(400));
  expect(count()).toBe(whenHidden);
  setHidden(false);
  // Counted without waiting: the request has to go out with the event itself, not with the next
  // poll.
  expect(count()).toBe(whenHidden + 1);
});

it('asks nothing for no calendars, and does not wait for it', async () => {
  const { result } = page.mount(() => useEvents({ ...getDay(6), calendars: [], pollInterval: 20 }));
  // Four poll intervals of 20 ms, none of which may send a request.
  await act(() => sleep(80));
  expect(result.current).toMatchObject({ showLoading: false, events: [] });
  expect(page.getSent('FetchEvents')).toEqual([]);
});

it("drops a deleted calendar's events at once, and has them back when the deletion fails", async () => {
  const { result } = await show(getDay(6));
  const before = result.current.events;
  const uid = before[0]?.calendar.uid ?? '';
  const refusal = createOpenPromise<never>();
  page.intercept('DeleteCalendar', () => refusal.promise);
  const deletion = page.mount(() => useDeleteCalendar());

  let deleting: Promise<unknown> = Promise.resolve();
  act(() => {
    // The promise is kept and not awaited, as the deletion stays open until the refusal below.
    deleting = deletion.result.current.deleteCalendar(uid);
  });
  await waitFor(() => expect(result.current.cacheOnly).toBe(true));
  expect(result.current.events).toEqual(before.filter(({ calendar }) => calendar.uid !== uid));

  refusal.reject(new Error('Network Error'));
  await act(() => expect(deleting).rejects.toThrow('Network Error'));
  // The refused deletion has to bring back the whole list and end the cache-only state.
  await waitFor(() => expect(result.current).toMatchObject({ cacheOnly: false, events: before }));
});
