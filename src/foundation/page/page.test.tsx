/*
 * Checks the helpers that reach for what the surrounding page provides: its error logger,
 * performance keeper, statistics client, timer and embedded data. Each test stubs the globals or
 * the markup it needs and calls the helpers through the folder's index. Much of it concerns
 * absence and failure, which must not spread to the calling code.
 */
import { afterEach, expect, it, vi } from 'vitest';
import {
  coreKeeperAPI,
  coreKeeperAppReady,
  coreLoggerDispatchAPIError,
  coreLoggerDispatchError,
  getCoreKeeper,
  getGlobalVexorSync,
  getSsrData,
  getTracerModules,
  isDocumentContext,
  isLegacy,
  userKeeper,
} from './index';

afterEach(() => {
  vi.unstubAllGlobals();
  document.body.innerHTML = '';
});

it('does nothing while the page lacks its globals', async () => {
  expect([isDocumentContext(), isLegacy(), getCoreKeeper(), getGlobalVexorSync()]).toEqual([
    true,
    false,
    undefined,
    null,
  ]);
  expect(getTracerModules()).toEqual({});
  // These four calls have no result to compare; the test would fail if one of them threw.
  coreKeeperAPI(200);
  coreKeeperAppReady();
  coreLoggerDispatchError(new Error('x'));
  userKeeper.time('x');
  // Without a timer on the page the work still runs, and its result is handed through.
  expect(userKeeper.group('x', () => 5)).toBe(5);
});

it('hands errors to the page logger, whose own failure stays there', () => {
  const dispatchError = vi.fn();
  vi.stubGlobal('coreLogger', { dispatchError });
  const error = new Error('x');
  // The last argument ends up as `log` in the rule, next to the tag that this dispatcher adds by
  // itself.
  coreLoggerDispatchAPIError('upd-usr', error, { a: 1 }, false);
  expect(dispatchError).toHaveBeenCalledWith(
    error,
    { a: 1 },
    { category: 'upd-usr', tag: 'api', log: false },
  );
  dispatchError.mockImplementation(() => {
    throw new Error('logger');
  });
  expect(() => coreLoggerDispatchError(error)).not.toThrow();
});

// Has no expectation of its own: an error that escaped from either call would fail it.
it('keeps a failing performance keeper from the work that it measures', () => {
  const fail = () => {
    throw new Error('keeper');
  };
  vi.stubGlobal('coreKeeper', { api: fail, appReady: fail });
  coreKeeperAPI(200);
  coreKeeperAppReady();
});

it('finds the statistics client, also behind the module loader', () => {
  const client = { send: vi.fn() };
  // Throws for the first module name tried, so the client is found only if the search goes on to
  // the second.
  vi.stubGlobal('require', (name: string) => {
    if (name !== 'korvalo-vexor') throw new Error('not loaded');
    return client;
  });
  expect(getGlobalVexorSync()).toBe(client);
  const own = { send: vi.fn() };
  // The loader stub is still in place, so this shows that the global goes first and that the
  // earlier find was not kept.
  vi.stubGlobal('vexor', own);
  expect(getGlobalVexorSync()).toBe(own);
});

it('times work until it has settled', async () => {
  const marks: unknown[] = [];
  vi.stubGlobal('userKeeper', {
    time: (name: string) => marks.push(name),
    timeEnd: (name: string, meta: unknown) => marks.push([name, meta]),
  });
  const failing = userKeeper.group('load', () => Promise.reject(new Error('no')), { score: 'fetch' });
  // Only the start is marked while the promise is pending; the end follows once it has settled,
  // here by rejection, and carries the extra data.
  expect(marks).toEqual(['load']);
  await expect(failing).rejects.toThrow('no');
  expect(marks).toEqual(['load', ['load', { score: 'fetch' }]]);
});

// The first row leaves the element out altogether. The last two are valid JSON and are still
// refused, because a list and null are no records. All rows can share one id, since a failed read
// is not kept.
it.each([
  ['missing', null, "SSR Data element '#data' is not found"],
  ['empty', ' ', "SSR Data element '#data' is empty"],
  ['a list', '[1]', "SSR Data is not Object ('Array', '#data')"],
  ['null', 'null', "SSR Data is not Object ('Null', '#data')"],
])('reports server data that is %s and reads it again next time', (_name, text, message) => {
  if (text !== null) document.body.innerHTML = `<script id="data" type="text/json">${text}</script>`;
  expect(getSsrData('data')).toMatchObject({ data: {}, error: { message } });
});

it('reads server data once, unless asked to look again', () => {
  document.body.innerHTML = '<script id="kept" type="text/json">{"a":1}</script>';
  expect(getSsrData('kept')).toEqual({ data: { a: 1 }, error: null });
  document.body.innerHTML = '<script id="kept" type="text/json">{"a":2}</script>';
  // The first call answers from the earlier read although the element has been replaced; passing
  // false reads the new one.
  expect([getSsrData('kept').data, getSsrData('kept', false).data]).toEqual([{ a: 1 }, { a: 2 }]);
});
