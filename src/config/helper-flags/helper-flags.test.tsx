/*
 * Exercises the helper flag collection and the page-wide start functions against a mocked server.
 * GET answers at once with one record, while a POST stays open until a test settles it through
 * `posts`, so the state between a save and its answer can be checked. The first four tests build
 * fresh collections with `open`; the last two share the module's one collection and its ready
 * promise, so their order matters.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { createOpenPromise, type OpenPromise } from '@/foundation/async';
import type { RpcResponse } from '@/foundation/rpc';
import { FlagCollection } from './flag-collection';
import { getMailFlags, initMailFlags, initMailSyncFlags } from './mail-flags';

const record = { index: '466', state: '1', time: 10, count: { show: 2, close: 0 } };
const answer = (body: unknown): RpcResponse => {
  const raw = { status: 200, headers: {}, body };
  return { ...raw, raw, isOK: true, is: () => false };
};

let posts: OpenPromise<RpcResponse>[];
const RPC = {
  get: vi.fn(async () => answer([record])),
  post: vi.fn(() => {
    const post = createOpenPromise<RpcResponse>();
    posts.push(post);
    return post.promise;
  }),
};

beforeEach(() => {
  posts = [];
  vi.clearAllMocks();
  localStorage.clear();
});

/**
 * `x` has no numeric index and 8 has no name, so neither ends up in `names`. Two records for 466
 * carry the same time; the first, with state '1', stays in force, so promo starts active with a
 * count of 2.
 */
function open() {
  const flags = new FlagCollection();
  flags.configure({ RPC });
  flags.import({ 466: 'promo', 7: { name: 'hint' }, x: 'no-index', 8: {} });
  flags.add([record, { ...record, state: '0' }]);
  const { promo, hint } = flags.extFlags;
  if (!promo || !hint) throw new Error('Not defined');
  return { flags, promo, hint };
}

it('names the helpers of a map or a text', () => {
  const { flags, promo, hint } = open();
  expect(Object.keys(flags.names).sort()).toEqual(['hint', 'promo']);
  expect([promo.isActive(), Boolean(promo.isExist()), hint.isActive(), Boolean(hint.isExist())]).toEqual([
    true,
    true,
    false,
    false,
  ]);

  // `old` is past its date and therefore inactive although record 466 is on, while the unreadable
  // date of `odd` does not expire it. `bare` has no index and yields no flag. In the note, %E0 is
  // read as a single-byte character and the text after the second "=" is dropped.
  flags.import(' old?index=466&expires=1970-01-01&note=%E0%20a=b  bare odd?index=466&expires=never');
  expect(flags.names.old).toEqual({ index: '466', expires: '1970-01-01', note: 'à a' });
  flags.add([record]);
  expect(['old', 'bare', 'odd'].map((name) => flags.get(name)?.isActive())).toEqual([false, undefined, true]);
});

it('switches on at once and back when the server fails', async () => {
  const { hint } = open();
  // Not awaited yet, so the next checks see the local change before the server has answered.
  const saving = hint.save({ state: true, hit: true });
  expect(RPC.post).toHaveBeenCalledWith('helpers/update', {
    index: '7',
    update: { state: true, count: { show: true } },
  });
  expect([hint.isActive(), hint.getCount('show')]).toEqual([true, 1]);
  posts[0]?.reject(new Error('500'));
  await saving;
  expect([hint.isActive(), hint.getCount('show')]).toEqual([false, 0]);
});

it.each([
  ['fails', (post?: OpenPromise<RpcResponse>) => post?.reject(new Error('500'))],
  ['succeeds', (post?: OpenPromise<RpcResponse>) => post?.resolve(answer({}))],
])('takes back only the second of two saves when the first %s', async (_name, settleFirst) => {
  const { promo } = open();
  const [first, second] = [promo.hit(), promo.hit()];
  settleFirst(posts[0]);
  await first;
  // The count starts at 2 and two hits make it 4. Settling the first save leaves 4 either way; the
  // failure of the second takes back one, giving 3.
  expect(promo.getCount('show')).toBe(4);
  posts[1]?.reject(new Error('500'));
  await second;
  expect(promo.getCount('show')).toBe(3);
});

it('has other tabs fetch a change once, but not the one that made it', async () => {
  const [own, other] = [open(), open()];
  for (const { flags } of [own, other]) flags.setAutoSync(true, 'anna@example.org');
  await new Promise((resolve) => setTimeout(resolve, 5));
  const removing = own.promo.remove();
  posts[0]?.resolve(answer({}));
  await removing;
  expect(own.flags.get('promo')?.isActive()).toBe(false);
  expect(RPC.get).not.toHaveBeenCalled();

  other.flags.get('promo');
  // Gives the fetch started by the first read time to finish, so that the second read would reveal
  // a repeated request.
  await new Promise((resolve) => setTimeout(resolve));
  other.flags.get('promo');
  expect(RPC.get).toHaveBeenCalledTimes(1);
});

// Needs the ready promise still pending, so no earlier test may start the page collection
// successfully. The rejection is used up by the first start; the second gets the usual record and
// releases the waiter.
it('keeps those who wait for the flags waiting over a failed start', async () => {
  const onError = vi.fn();
  const onReady = vi.fn();
  const waiting = getMailFlags().then(onReady);
  RPC.get.mockRejectedValueOnce(new Error('500'));
  await initMailFlags({ RPC }, { flagsMap: { 466: 'promo' } }, { onError });
  expect([onError.mock.calls.length, onReady.mock.calls.length]).toEqual([1, 0]);

  await initMailFlags({ RPC }, { flagsMap: { 466: 'promo' } });
  await waiting;
  expect((await getMailFlags()).get('promo')?.isActive()).toBe(true);
});

it('takes the records that came with the page without asking the server', async () => {
  initMailSyncFlags({ RPC }, { flagsMap: 'late?index=466', api_v1_helpers: { data: [record] } });
  expect((await getMailFlags()).get('late')?.isActive()).toBe(true);
  expect(RPC.get).not.toHaveBeenCalled();
});
