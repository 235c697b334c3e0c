/*
 * Mounts screens that use the kit's hooks on a served client and checks what they show, how many
 * requests went out and what stays registered. One model supplies the cases: a group whose long
 * query includes the short one, and entries that differ in their policies. Tests steer the server
 * by changing the text it answers with, by holding an answer back or by failing a request.
 */
import { gql, type TypedDocumentNode } from '@apollo/client/core';
import { act, waitFor } from '@testing-library/react';
import { beforeEach, expect, it } from 'vitest';
import {
  createServedClient,
  loseConnection,
  type ServedClient,
} from '@/client/graphql/testing/served-client';
import { createOpenPromise, sleep } from '@/foundation/async';
import { createUseModelMutationHook } from './create-use-model-mutation-hook';
import { defineModel, defineQuery } from './define-model';
import { liveModelQueries, refetchAllModelQueries } from './live-model-queries';
import { getModelQueryParams, useModelExtraParams } from './model-params';
import { useModelMutationActivity } from './mutation-activity';
import { useModelQuery } from './use-model-query';

type Document<D> = TypedDocumentNode<D, { id?: string }>;

const Short: Document<{ title: string }> = gql`query Short($id: ID) { title(id: $id) }`;
const Long: Document<{ title: string; note: string }> = gql`query Long($id: ID) { title(id: $id) note }`;
const Note: Document<{ note: string }> = gql`query Note { note }`;
const Rename: Document<{ rename: boolean }> = gql`mutation Rename($id: ID) { rename(id: $id) }`;

const model = defineModel({
  list: { query: { short: defineQuery(Short), long: defineQuery(Long, [Short]) } },
  refreshed: { query: defineQuery(Note), fetchPolicy: 'cache-and-network' },
  fresh: { query: defineQuery(Short), fetchPolicy: 'cache-and-network', cachePolicy: 'network-first' },
  uncached: { query: defineQuery(Short), fetchPolicy: 'network-only' },
});

let page: ServedClient;
let text: string;

beforeEach(() => {
  text = 'first';
  // The text is read at each request, so a test that assigns it changes the next answer, not those
  // already given.
  page = createServedClient(async () => ({ data: { title: text, note: text, rename: true } }));
});

/**
 * Long asks for the fields of both Short and Note, so this one write lets the cache answer all
 * three when they are asked without an id.
 */
const fillCache = () => page.client.writeQuery({ query: Long, data: { title: 'cached', note: 'cached' } });

// The two orders take different paths. With the short one first, the long one takes its place in
// the queue and settles it as a linked fetch; with the long one first, the short one joins it at
// once. Either way only Long is sent.
it.each([
  ['the short one first', ['short', 'long', 'short']],
  ['the long one first', ['long', 'short', 'long']],
] as const)(
  'answers screens that mount together with one request and one watcher, %s',
  async (_name, lists) => {
    const screens = lists.map((list) =>
      page.mount(() => useModelQuery(model.list[list](), { key: 'title' })),
    );
    const getTitles = () => screens.map(({ result }) => result.current.data);
    await waitFor(() => expect(getTitles()).toEqual(['first', 'first', 'first']));
    expect([page.getSent('Short').length, page.getSent('Long').length, liveModelQueries.length]).toEqual([
      0, 1, 1,
    ]);

    text = 'second';
    // One refetch of the shared watcher has to reach all three listeners.
    refetchAllModelQueries();
    await waitFor(() => expect(getTitles()).toEqual(['second', 'second', 'second']));
    for (const { unmount } of screens) unmount();
    // An entry left behind would be refetched by every later call of refetchAllModelQueries.
    expect(liveModelQueries).toEqual([]);
  },
);

it('gives each query of a window its own policy', async () => {
  fillCache();
  // Holding both answers back makes the difference visible: one screen is done with the cached
  // note while the other still waits.
  const server = createOpenPromise<void>();
  for (const name of ['Note', 'Short']) page.intercept(name, (_operation, pass) => server.promise.then(pass));
  const { result } = page.mount(() => [useModelQuery(model.refreshed()), useModelQuery(model.fresh())]);
  await waitFor(() => expect(result.current[0]).toMatchObject({ loading: false, data: { note: 'cached' } }));
  // Its data would not tell, because the cached title stands in while the fetch waits.
  expect(result.current[1]?.loading).toBe(true);

  server.resolve();
  await waitFor(() =>
    expect(result.current).toMatchObject([{ data: { note: 'first' } }, { data: { title: 'first' } }]),
  );
  // The fetch sends the one request; the watcher is then "cache-first", so its first listener
  // sends no second one.
  expect([page.getSent('Note').length, page.getSent('Short').length]).toEqual([1, 1]);
});

it('shows neither the cache for "network-only" nor the answer for other variables', async () => {
  fillCache();
  const { result, rerender } = page.mount((id?: string) => useModelQuery(model.uncached(id ? { id } : {})));
  // The cache holds a title here, but this policy keeps the hook from reading it.
  expect(result.current.data).toBeUndefined();
  await waitFor(() => expect(result.current.data).toEqual({ title: 'first' }));
  rerender('other');
  // Checked right after the render: the outcome still held belongs to the query without an id and
  // no longer counts.
  expect(result.current).toMatchObject({ data: undefined, loading: true });
});

it('tries as often as it may, keeps the error and asks again once there is a network', async () => {
  const reconnect = page.intercept('Short', loseConnection);
  const { result } = page.mount(() => useModelQuery(model.list.short(), { maxRetries: 3 }));
  // The first try and three retries make four.
  await waitFor(() => expect(page.getSent('Short')).toHaveLength(4));
  // A retry is queued for only 1 ms, so a fifth request would have shown by now.
  await act(() => sleep(30));
  expect([page.getSent('Short').length, result.current.error?.message]).toEqual([4, 'Network Error']);

  // Has to come before the event, or the request that the event sets off would fail as well.
  reconnect();
  act(() => void window.dispatchEvent(new Event('online')));
  await waitFor(() => expect(result.current).toMatchObject({ data: { title: 'first' }, error: undefined }));
});

it('goes on listening after a refetch with the same answer, and after a failed one', async () => {
  const { result } = page.mount(() => useModelQuery(model.list.short(), { key: 'title' }));
  await waitFor(() => expect(result.current.data).toBe('first'));
  // This ends the old subscription and sets up another with a new watcher, although the answer is
  // the same.
  act(result.current.refetch);
  await act(() => sleep(20));
  page.intercept('Short', loseConnection);
  // The failure ends the watcher's subscription, and the live query has to subscribe again by
  // itself.
  refetchAllModelQueries();
  await act(() => sleep(20));
  expect(page.getSent('Short')).toHaveLength(2);

  // A write to the cache needs no request, so it reaches the screen only if something still
  // listens.
  fillCache();
  await waitFor(() => expect(result.current.data).toBe('cached'));
});

it('keeps variables registered until the last screen that uses them leaves', () => {
  // Each screen passes an object of its own; equal contents make them share one registration with
  // two holders.
  const [one, other] = [1, 2].map(() => page.mount(() => useModelExtraParams(Short, { id: 'a' })));
  one?.unmount();
  // Listed once for two screens, so that updateAll does not change the same answer twice for them.
  expect(getModelQueryParams(model.list.short.query)).toEqual([{ id: 'a' }]);
  other?.unmount();
  expect(getModelQueryParams(model.list.short.query)).toEqual([]);
});

it('counts mutations out in whatever order they settle, also a refused one', async () => {
  const useRename = createUseModelMutationHook(model, { mutation: defineQuery(Rename) });
  // The mutation that starts first settles last, so the count must not depend on the order.
  const slow = createOpenPromise<void>();
  page.intercept('Rename', async ({ variables }, pass) =>
    variables.id === 'slow' ? slow.promise.then(pass) : { errors: [{ message: 'no' }] },
  );
  const [rename] = page.mount(useRename).result.current;
  // The activity is kept under the hook function itself, so this has to be the same one that
  // rename came from.
  const activity = page.mount(() => useModelMutationActivity(useRename));
  await act(async () => {
    void rename({ id: 'slow' });
    await expect(rename({ id: 'refused' })).rejects.toEqual([{ message: 'no' }]);
  });
  // At its mount nothing was active, so the hook had no queue to wait for; this render picks up
  // the one that ends with the slow mutation.
  activity.rerender();
  // Two were counted in and the refused one out again, which leaves 1.
  expect(activity.result.current).toEqual({ active: 1, loading: true });
  slow.resolve();
  await waitFor(() => expect(activity.result.current).toEqual({ active: 0, loading: false }));
});
