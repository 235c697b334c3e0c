/*
 * Runs the hook against a served client, a storage made of a Map and fake timers, so that days
 * pass at once. Each test shows a text, lets time pass, and then compares the links with the
 * requests that were sent. The made-up server reads lifeMs at every request, so a test sets it
 * before it shows the text.
 */
import { act } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import {
  createServedClient,
  loseConnection,
  type ServedClient,
} from '@/client/graphql/testing/served-client';
import { MS_IN_DAY } from '@/foundation/dates';
import { hasKey, isArray } from '@/foundation/guards';
import { useClickerLinks } from './use-clicker-links';

const FOREIGN = 'https://example.org/a';

/**
 * Vitest lifts vi.mock above the imports, so what its factory uses has to be created in
 * vi.hoisted.
 */
const { stored, storage } = vi.hoisted(() => {
  const texts = new Map<string, string>();
  return {
    stored: texts,
    storage: {
      getItemOrThrow: async (key: string) => texts.get(key) ?? null,
      setItem: vi.fn(async (key: string, text: string) => void texts.set(key, text)),
    },
  };
});
vi.mock('@/storage/key-value', () => ({ getKeyValueStorage: async () => storage }));

let page: ServedClient;
let lifeMs: number;
const send = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('vexor', { send });
  stored.clear();
  send.mockClear();
  lifeMs = MS_IN_DAY;
  // Answers each link with an address that expires lifeMs from now, and leaves out those with
  // 'refused' in them. Rounding down to seconds can make the expiry up to a second earlier than
  // lifeMs says.
  page = createServedClient(async (_query, variables) => {
    const links = hasKey(variables, 'links') && isArray(variables.links) ? variables.links : [];
    const clickerLink = `https://clicker.test/?e=${Math.floor((Date.now() + lifeMs) / 1000)}`;
    const known = links.filter((link) => !String(link).includes('refused'));
    return { data: { clickerLinksMobile: known.map((original) => ({ original, clickerLink })) } };
  });
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Timers and the promises between them run inside act, so React's state is settled before the next
 * check.
 */
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const getAsked = () => page.getSent('clickerLinksMobile').map(({ variables }) => variables.links);

async function show(text: string) {
  const { result } = page.mount(() => useClickerLinks(text));
  await pass(10);
  return result;
}

// The mail address is no link, and ftp is wrapped even on the page's own host. The second text
// finds the foreign link in the storage, so only example.com is asked for, with http added.
it("opens the page's own and the messenger's links as they are, and wraps the rest once for all texts", async () => {
  const own = `http://${location.hostname}/x`;
  const otherScheme = `ftp://${location.hostname}/x`;
  const result = await show(`${own} anna@example.org zuntal://chat/1 ${FOREIGN} ${otherScheme}`);
  expect(result.current.map(({ original, clickerLink }) => [original, clickerLink === original])).toEqual([
    [FOREIGN, false],
    [otherScheme, false],
    [own, true],
    ['zuntal://chat/1', true],
  ]);

  expect((await show(`${FOREIGN} example.com`)).current).toHaveLength(2);
  expect(getAsked()).toEqual([[FOREIGN, otherScheme], ['http://example.com']]);
});

// The answer is handed to the hook before it is stored, so the failed write does not take it away.
it('asks once although the server leaves a link out and the storage keeps nothing', async () => {
  storage.setItem.mockRejectedValueOnce(new Error('full'));
  const result = await show(`${FOREIGN} https://example.org/refused`);
  await pass(60_000);
  expect(result.current).toMatchObject([{ original: FOREIGN }]);
  expect(getAsked()).toHaveLength(1);
});

// A failed request sets no timer, so it is the online event that starts the second attempt.
it('wraps the links of a text that was opened without a network once there is one', async () => {
  const reconnect = page.intercept('clickerLinksMobile', loseConnection);
  const result = await show(FOREIGN);
  expect(result.current).toEqual([]);
  reconnect();
  window.dispatchEvent(new Event('online'));
  await pass(10);
  expect(result.current).toMatchObject([{ original: FOREIGN }]);
});

// 60 days are 5,184,000,000 ms, more than the 2,147,483,647 ms that a timer can hold. The timer
// then fires early, finds the link still alive and is set again without a request.
it.each([1, 60])('renews a link that lives %i days when it expires, and not before', async (days) => {
  lifeMs = days * MS_IN_DAY;
  const result = await show(FOREIGN);
  await pass(lifeMs - 5000);
  expect(getAsked()).toHaveLength(1);
  await pass(10_000);
  expect(getAsked()).toHaveLength(2);
  expect(result.current[0]?.expires).toBeGreaterThan(Date.now());
});

// A fresh link with one second to live counts as expiring too soon: one report is sent and no
// renewal follows.
it('gives up on a device whose clock is ahead', async () => {
  lifeMs = 1000;
  await show(FOREIGN);
  await pass(60_000);
  expect([getAsked().length, send.mock.calls]).toEqual([1, [['clckr_lnks_tm_trvlr']]]);
});
