/*
 * Drives the logger from outside, through dispatched errors, the window's error handler and
 * rejection events, and checks what comes out at two ends: the reporters and the radar counters.
 * By default start makes a logger whose reporter writes to reported, while beforeEach stubs the
 * global vexor so that sends land in radars. The window is prepared before each test, so start
 * already finds the replaced handler property and the recorded addEventListener.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { isFunction } from '@/foundation/guards';
import { pageConsole, type VexorParams } from '@/foundation/page';
import { type CoreLoggerGlobal, type CoreLoggerOptions, createCoreLogger } from './core-logger';
import type { ErrorInfo, ErrorRule } from './error-info';

let reported: [ErrorInfo, ErrorRule][];
let radars: VexorParams[];
let listeners: Parameters<typeof window.addEventListener>[];
/** What the browser calls. */
let onerror: unknown;
/**
 * Read once at load, before beforeEach first replaces the property, for afterEach to use.
 */
const ownProperty = Object.getOwnPropertyDescriptor(window, 'onerror') ?? {};

/**
 * Without a preset, errors are reported at once instead of being held back. The other options are
 * spread last, so a test that gives reporters replaces the one that fills reported.
 */
function start({ errors, ...options }: CoreLoggerOptions = {}): CoreLoggerGlobal {
  const logger = createCoreLogger();
  logger.init({
    reporters: [(...args) => void reported.push(args)],
    errors: { preset: false, ...errors },
    ...options,
  });
  return logger;
}

/**
 * Calls whatever handler stands there at the moment, with no source and a place of 0:0, so a place
 * in the report has to come from the error's stack.
 */
function throwUncaught(message: string, error?: Error): void {
  if (isFunction(onerror)) onerror(message, '', 0, 0, error);
}

const getMessages = () => reported.map(([{ message }]) => message);

beforeEach(() => {
  reported = [];
  radars = [];
  listeners = [];
  onerror = null;
  // The accessor keeps what is assigned to window.onerror within reach of throwUncaught, and is
  // configurable so that it can be defined again.
  Object.defineProperty(window, 'onerror', {
    configurable: true,
    get: () => onerror,
    set: (handler) => {
      onerror = handler;
    },
  });
  // Bound before the spy is set; otherwise the mock would call itself.
  const listen = window.addEventListener.bind(window);
  vi.spyOn(window, 'addEventListener').mockImplementation((...args: (typeof listeners)[number]) => {
    listeners.push(args);
    listen(...args);
  });
  vi.spyOn(pageConsole, 'error').mockReturnValue();
  const getConfig = () => ({ defaultParams: { p: 'calendar-android' }, radarPrefix: '' });
  vi.stubGlobal('vexor', { getConfig, send: (_name: string, params: VexorParams) => radars.push(params) });
});

afterEach(() => {
  // Each test starts its own logger, and listeners left on the shared window would report the next
  // test's events as well.
  for (const args of listeners) window.removeEventListener(...args);
  Object.defineProperty(window, 'onerror', ownProperty);
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

// Columns after the name: the error, its rule and the radar parameters to expect. The first
// counter joins t, tag, c, category, n and error name, with TypeError shortened to type, and is
// cut at 32 characters: 't-known-c-' takes 10, which leaves 22 for the long category and none for
// the name. A bare string is a category, and a rule without a tag counts as self.
it.each<[string, unknown, ErrorRule | string | undefined, Partial<VexorParams>]>([
  [
    'a text with its rule',
    'timeout',
    { category: 'app-timeout', tag: 'ign' },
    {
      i: { 't-ign-c-app-timeout-n-error': 1, 'tag-ign': 1 },
      rlog: 'pk-err-calendar-android-ignore',
      skipdwh: true,
    },
  ],
  [
    'an error with a category',
    new TypeError('x'),
    'ftrs',
    { i: { 't-self-c-ftrs-n-type': 1, 'tag-self': 1 }, rlog: 'pk-err-calendar-android-self', skipdwh: false },
  ],
  [
    'an error that no rule explains',
    new RangeError('x'),
    undefined,
    { i: { 't-unk-c-unknown-n-range': 1, 'tag-unk': 1 }, rlog: 'pk-err-unknown' },
  ],
  [
    'a known issue of a long name',
    new Error('x'),
    { category: 'a-category-of-more-than-32-characters', tag: 'known' },
    { i: { 't-known-c-a-category-of-more-tha': 1, 'tag-known': 1 }, rlog: 'pk-err-calendar-android-known' },
  ],
  [
    'an error that is not logged',
    new Error('x'),
    { category: 'c', log: false },
    { i: { 't-self-c-c-n-error': 1, 'tag-self': 1 } },
  ],
  [
    'an error that is not counted',
    new Error('x'),
    { category: 'c', silent: true, log: 'own' },
    { i: {}, rlog: 'own' },
  ],
])('counts %s', (_name, error, rule, expected) => {
  start().dispatchError(error, undefined, rule);
  expect(radars).toEqual([expect.objectContaining(expected)]);
});

it('takes the place of a text from where it was reported', () => {
  // A string has no stack, so the place has to be that of this call.
  start().dispatchError('no error');
  expect(reported[0]?.[0].source).toContain('core-logger.test');
});

it('catches what nobody else does, with its place and the meta data', () => {
  const previous = vi.fn();
  window.onerror = previous;
  start({ meta: { release: 'r1' }, dynamicMeta: [() => ({ view: 'day' })] });
  const thrown = Object.assign(new TypeError('boom'), {
    stack: 'TypeError: boom\n    at f (https://a.ru/a.js:3:4)',
  });
  throwUncaught('Uncaught boom', thrown);
  const inner = new Error('inner');
  for (const reason of ['text', { error: inner }, null]) {
    window.dispatchEvent(Object.assign(new Event('unhandledrejection'), { reason }));
  }
  expect(
    reported.map(([{ name, message, source, line, col }]) => [name, message, source, line, col]),
  ).toEqual([
    ['TypeError', 'Uncaught boom', 'https://a.ru/a.js', 3, 4],
    ['UhRej', 'text', '', 0, 0],
    ['Error', 'inner', expect.any(String), expect.any(Number), expect.any(Number)],
    ['UhRej', 'null', '', 0, 0],
  ]);
  expect(reported[0]?.[0].meta).toEqual({ release: 'r1', view: 'day' });
  expect(reported[1]?.[0].detail).toEqual({ sender: 'promise', reason: 'text' });
  // One uncaught error and three rejections make four calls: the earlier handler hears of
  // rejections as well.
  expect(previous).toHaveBeenCalledTimes(4);

  // Others may write a handler of their own, and the logger stays.
  const later = vi.fn();
  window.onerror = later;
  throwUncaught('next');
  // The later handler displaces the earlier one, which stays at 4 calls, yet the logger still
  // reports.
  expect([later.mock.calls.length, previous.mock.calls.length, getMessages().pop()]).toEqual([1, 4, 'next']);
});

it('reports a failing step once, whatever it throws, and goes on', () => {
  // Four kinds of throw: an error, a string, an error that takes no new properties and an object
  // that is no error.
  const throwing = [new Error('reporter'), 'text', Object.freeze(new Error('frozen')), { no: 'error' }];
  const logger = start({
    reporters: [
      (...args) => void reported.push(args),
      ...throwing.map((thrown) => () => {
        throw thrown;
      }),
    ],
    meta: () => {
      throw new Error('meta');
    },
  });
  logger.dispatchError(new Error('first'));
  logger.dispatchError(new Error('second'));
  // The failure of meta appears once for two errors, and ahead of the first.
  expect(getMessages().filter((message) => /first|second|meta/.test(message))).toEqual([
    'meta',
    'first',
    'second',
  ]);
  // Each failure is reported for each of the errors, and those of other reporters for it: never without end.
  expect(reported.length).toBeLessThan(100);
  // Compared as sets, since the number of repeats is bounded above but not fixed.
  expect(new Set(getMessages())).toEqual(
    new Set([
      'meta',
      'first',
      'second',
      'reporter',
      'Custom: text',
      'Custom: frozen',
      'Attempt log not error',
    ]),
  );
});

it('reports equal errors once until it is told to forget them', () => {
  const logger = start();
  const fail = (text: string) => {
    throw new Error(text);
  };
  const error = Object.assign(new Error('same'), { uniq: true });
  // Two rounds make four attempts and two reports: uniq holds back the same error, the key the one
  // that fail creates anew each time.
  for (let round = 0; round < 2; round += 1) {
    logger.dispatchError(error);
    logger.tryCatch('key', fail, 'guarded');
  }
  expect(getMessages()).toEqual(['same', 'guarded']);
  // Also forgets the errors marked uniq, so the next dispatch of the same one is reported.
  logger.tryCatch.reset();
  logger.dispatchError(error);
  expect(getMessages()).toEqual(['same', 'guarded', 'same']);
  expect(logger.tryCatch((first: number, second: number) => first + second, 1, 2)).toBe(3);
});

it('holds errors back until the preset is there, and loads it again while the page is seen', () => {
  // The clock stands 5 ms past 720000, so f=720000 in the script's address shows that the time is
  // rounded down.
  vi.useFakeTimers({ now: 720_005 });
  const logger = start({ errors: { preset: 'x-calendar' }, presetUrl: 'https://static.test/presets' });
  logger.dispatchError(new Error('early'));
  vi.advanceTimersByTime(1);
  const getScripts = () => [...document.querySelectorAll<HTMLScriptElement>('script[id^=mclp-]')];
  expect(getScripts().map(({ src, crossOrigin }) => [src, crossOrigin])).toEqual([
    ['https://static.test/presets/x-calendar.js?&v17.7.5&pv=17.7.5&f=720000-0', 'anonymous'],
  ]);
  expect(reported).toEqual([]);
  // The rule comes after the early error was dispatched and still gives it its category; the late
  // one matches no rule.
  logger.errors.rules.set({ early: '/early/.test(message)' });
  logger.__hmr();
  logger.dispatchError(new Error('late'));
  expect(reported.map(([{ message }, { category }]) => [message, category])).toEqual([
    ['early', 'early'],
    ['late', 'unknown'],
  ]);

  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  // A quarter of an hour passes while the page is hidden. Once it is seen again there is still one
  // script but a different element: the loader replaces it and adds no second.
  vi.advanceTimersByTime(900_000);
  const [first] = getScripts();
  hidden.mockReturnValue(false);
  document.dispatchEvent(new Event('visibilitychange'));
  vi.advanceTimersByTime(1);
  expect(getScripts()).toHaveLength(1);
  expect(getScripts()[0]).not.toBe(first);
  // The document outlives the test, and a script left behind would be found by later tests that
  // expect none.
  getScripts()[0]?.remove();
});

it('waits no longer for a preset that brings no rules', () => {
  vi.useFakeTimers();
  start({ errors: { preset: 'x' }, presetUrl: 'https://static.test/presets' }).dispatchError(new Error('x'));
  vi.advanceTimersByTime(1);
  const script = document.querySelector('script[id^=mclp-]');
  expect(getMessages()).toEqual([]);
  // The load event is fired by hand and no rules have been set, so the event alone lets the error
  // go.
  script?.dispatchEvent(new Event('load'));
  expect(getMessages()).toEqual(['x']);
  script?.remove();
});

it.each([undefined, 'http://static.test/presets', 'data:text/javascript,'])(
  'runs no preset from %s',
  (presetUrl) => {
    vi.useFakeTimers();
    start({ errors: { preset: 'x' }, presetUrl }).dispatchError(new Error('x'));
    // Long enough for a delayed load to show. The error is reported all the same, as there is no
    // preset to wait for.
    vi.advanceTimersByTime(1_000_000);
    expect(document.querySelector('script[id^=mclp-]')).toBeNull();
    expect(getMessages()).toEqual(['x']);
  },
);

it('sends neither secrets nor more than the radar takes', () => {
  const logger = start();
  // The token sits in a header and in a query, and the next line makes the object contain itself,
  // which a plain JSON.stringify would throw on.
  const request = { headers: { Authorization: 'Bearer abc.DEF' }, url: '/a?access_token=abc.DEF', self: {} };
  request.self = request;
  logger.dispatchError(new Error('with Bearer abc.DEF'), request);
  logger.dispatchError({ message: 'ZuntalToken abc.DEF', config: request });
  // Each letter takes 6 characters once URL-encoded, as %D0%AF, so 30000 of them would make
  // 180000, three times the limit below.
  logger.dispatchError(new Error('long'), { text: 'я'.repeat(30_000) });
  const sent = radars.map(({ rlog_message }) => JSON.stringify(rlog_message));
  expect(sent.join()).not.toContain('abc.DEF');
  expect(sent[0]).toContain('[object Object](cycle)');
  expect(sent[2]).toContain('json-too-long');
  for (const text of sent) expect(encodeURIComponent(JSON.stringify(text)).length).toBeLessThan(60_000);
});
