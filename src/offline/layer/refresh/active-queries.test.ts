/*
 * Runs whole devices against a server and checks which title an open screen ends up with when
 * answers from the server, the local copy and changes made here cross. `line.interfere` holds up
 * or delays single requests, so that each test sets the order in which news arrives. The first
 * test covers a list on a calendar that answers locally first, the second a form on one that does
 * not.
 */
import type { DocumentNode } from '@apollo/client/core';
import { expect, it, onTestFinished, vi } from 'vitest';
import { FROM_SERVER } from '@/client/graphql';
import { FetchEvent, FetchEvents } from '@/client/graphql/documents';
import { noop } from '@/foundation/functions';
import { openDevice } from '../../../../host/offline/testing/open-device';

const query: DocumentNode = FetchEvents;
const variables = { from: '2024-03-23T00:00:00+03:00', to: '2024-03-24T00:00:00+03:00' };
const readers = ['refresh', 'question'];

it.each(readers)('shows nothing that a %s read before the copy had what is on the screen', async (reader) => {
  const device = await openDevice('idb', { isOfflineFirst: true });
  const { createEvent: event } = await device.createElsewhere('Old');
  const { apolloClient, line, offline } = await device.open();
  const { activeQueries, localCopy, logger } = offline;
  // With `cache-only` it asks nobody itself: its title changes only when another read writes to
  // the cache.
  const screen = apolloClient.watchQuery({ query, variables, fetchPolicy: 'cache-only' });
  const subscription = screen.subscribe(noop);
  onTestFinished(() => subscription.unsubscribe());
  const shown = () => screen.getCurrentResult().data?.events.map(({ title }: { title: string }) => title);
  const ask = (context?: object) =>
    apolloClient.query({ query, variables, fetchPolicy: 'network-only', context });
  const askServer = async () => {
    // Without deduplication this request cannot be joined to the same question of `ask()`, which
    // may still hang on the line.
    await ask({ ...FROM_SERVER, queryDeduplication: false });
    await expect.poll(() => localCopy.isBehind({ query, variables })).toBe(false);
  };
  await askServer();
  expect(shown()).toEqual(['Old']);

  // The next refresh, which would put it right, comes later.
  vi.spyOn(activeQueries, 'updateActiveQueriesDebounced').mockReturnValue(undefined);
  // The device answers first.
  line.interfere = (request, send) => (request.operationName === 'FetchEvents' ? new Promise(noop) : send());
  // Bound before the spy takes its place, so that the mock can still call the real method.
  const hear = localCopy.hear.bind(localCopy);
  // By now `read` holds the old title. The rename and the server's answer come in between, and
  // only then is the old read judged. A repeated read goes to the real method, as the mock serves
  // once.
  vi.spyOn(localCopy, 'hear').mockImplementationOnce(async (asked, read) => {
    // Otherwise `askServer` below would wait for ever.
    line.interfere = undefined;
    await device.renameElsewhere({ uid: event.uid, calendar: event.calendar.uid }, 'New');
    await askServer();
    expect(shown()).toEqual(['New']);
    return hear(asked, read);
  });
  if (reader === 'question') await ask();
  else await activeQueries.updateActiveQueries({ reason: { type: 'devtool', action: 'devtool' }, logger });
  expect(shown()).toEqual(['New']);
});

it('leaves a form what others have just changed when a sync ends that began before that', async () => {
  const device = await openDevice('idb', { isOfflineFirst: false });
  const { createEvent: event } = await device.createElsewhere('Old');
  const uri = { uid: event.uid, calendar: event.calendar.uid };
  const { apolloClient, line, offline, rename } = await device.open();
  const { activeQueries, dataSyncService, logger } = offline;
  await dataSyncService.syncFromServer();
  const form = apolloClient.watchQuery({
    query: FetchEvent,
    variables: { eventUID: uri.uid, calendarUID: uri.calendar, descType: 'TEXT' },
    fetchPolicy: 'cache-and-network',
  });
  // Only a query with a subscriber is active, and a refresh passes over all others.
  const subscription = form.subscribe(noop);
  onTestFinished(() => subscription.unsubscribe());
  const shown = () => form.getCurrentResult().data?.event?.title;
  await expect.poll(shown).toBe('Old');

  // This calendar does not answer locally first, so without `force` the refresh would return at
  // once.
  const refresh = { reason: { type: 'devtool', action: 'devtool' }, logger, force: true } as const;
  const changeElsewhere = async (title: string) => {
    await device.renameElsewhere(uri, title);
    // The form now has the title from the server, while no sync has brought it to the copy that
    // the refresh reads next.
    await form.refetch();
    await activeQueries.updateActiveQueries(refresh);
  };
  await changeElsewhere('New');
  expect(shown()).toBe('New');
  await rename(uri, 'Mine');
  await changeElsewhere('Theirs');
  expect(shown()).toBe('Theirs');

  // That one has more to tell than the form.
  line.interfere = async ({ operationName }, send) => {
    if (operationName !== 'FetchCalendarsEtags') return send();
    line.interfere = undefined;
    // The form reads 'Theirs' just before the event becomes 'Newest', and the sync's held request
    // goes out after both.
    await form.refetch();
    await device.renameElsewhere(uri, 'Newest');
    return send();
  };
  await dataSyncService.syncFromServer({ updateView: true, updateViewImmediately: true });
  expect(shown()).toBe('Newest');
  // What is changed here meanwhile is newer than all that.
  await form.refetch();
  // From here the server answers nothing, so 'Offline' can only come from the device.
  line.interfere = () => new Promise(noop);
  await device.open({ isOnline: false }).then((tab) => tab.rename(uri, 'Offline'));
  await activeQueries.updateActiveQueries(refresh);
  expect(shown()).toBe('Offline');
});
