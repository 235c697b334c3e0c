/*
 * Logs through AppLogger against a stubbed tracer and checks what reaches the tracer, the native
 * log, the log on the device and the memory. The logging calls return before the outputs have
 * their lines, so the tests log first, then run all fake timers, then read the mocks. `setup` runs
 * again before each test and merges over the defaults, so outputs handed in by one test are gone
 * in the next.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { AbortedByController, CoreError, markNetworkError, markTimeoutError } from '@/foundation/errors';
import { AppLogger } from './app-logger';
import { plexoLogger } from './plexo-logger';

const report = vi.fn();
const trace = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('window', globalThis);
  // Errors go to `report` and other lines to `trace`, so the assertions can tell the two routes
  // apart.
  vi.stubGlobal('__korvalo_core_parvo_get_tracer_modules__', () => ({
    error: { error: report },
    log: { log: trace },
  }));
  AppLogger.setup();
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  // The mocks are shared by the whole module; without a reset their calls would add up from test
  // to test.
  report.mockReset();
  trace.mockReset();
});

const error = new Error('x');
const scoped = { issueKey: 'cloud-attaches', keys: { a: '1', b: '1' } };

// Columns: the name, the logger's tracer scope, the detail of the line, and the expected issue key
// with its keys, or null where no report may go out.
it.each([
  ['an error', {}, error, ['app-logger', undefined]],
  [
    'its own key and keys over those of the logger',
    scoped,
    { error, issueKey: 'sdc', keys: { b: '2' } },
    ['sdc', { a: '1', b: '2' }],
  ],
  ['those of the logger', scoped, { error, other: 1 }, ['cloud-attaches', scoped.keys]],
  ['a line that asks for it', { skipTracer: true }, { error, skipTracer: false }, ['app-logger', undefined]],
  ['nothing when told so', {}, { error, skipTracer: true }, null],
])('reports %s', async (_name, tracer, detail, expected) => {
  AppLogger.scope({ tracer }).error('[A#b] failed', detail);
  await vi.runAllTimersAsync();
  const [issueKey, keys] = expected ?? [];
  // A row without keys expects `keys: undefined`, which toEqual treats like a missing member.
  expect(report.mock.calls).toEqual(expected ? [[error, { issueKey, keys }]] : []);
  // The line in memory keeps its detail as it was given, tracer options included, even when
  // nothing is reported.
  expect(plexoLogger.last()?.args).toEqual(['[A#b] failed', detail]);
});

it('ignores the kinds of errors that the logger and the line name', async () => {
  const logger = AppLogger.scope({ tracer: { ignore: ['aborted'] } });
  const errors = [
    new AbortedByController(),
    markNetworkError(new Error('n'), true),
    markTimeoutError(new Error('t'), true),
    error,
  ];
  // The aborted error is named by the logger alone and still stays out, so the line's own list
  // adds to the logger's and does not replace it. The plain error passes although `unknown` is
  // listed.
  for (const each of errors) logger.error('failed', { error: each, ignore: ['network', 'unknown'] });
  await vi.runAllTimersAsync();
  expect(report.mock.calls.map(([reported]) => reported)).toEqual([error]);
});

it.each([
  ['a record', { a: 1, token: 'abc' }, 'Unknown error: {"a":1,"token":"<<CUT>>"}'],
  ['a text', 'no answer', 'no answer'],
  ['nothing', undefined, '[A#b] failed'],
  [
    'a caught error as it is described',
    {
      error: {
        name: 'TypeError',
        message: 'Uncaught TypeError: no',
        stack: 'TypeError: no\n    at a',
        line: 1,
      },
    },
    'no',
  ],
])('makes an error of %s', async (_name, detail, message) => {
  AppLogger.get().error('[A#b] failed', detail);
  await vi.runAllTimersAsync();
  expect(report.mock.calls[0]?.[0]).toMatchObject({ message });
});

it('sends other lines to the tracer with short details', async () => {
  const logger = AppLogger.get();
  logger.info('[A#b] got item', { text: 'x'.repeat(300) });
  logger.warn('[A#b] plain');
  logger.debug('[A#b] not wanted');
  await vi.runAllTimersAsync();
  // The default limit of 128 counts for the details alone: the 9 characters of `{"text":"` and 119
  // times x. The `~` comes on top.
  const details = `{"text":"${'x'.repeat(119)}~`;
  expect(trace.mock.calls).toEqual([[`[I]: [A#b] got item. ${details}`], ['[W]: [A#b] plain']]);
});

it('writes to the outputs that start-up hands in, also from loggers that were made before', async () => {
  // Made before the second `setup`. Its layers read the settings through functions for each line,
  // so they still find the new outputs.
  const logger = AppLogger.scope({ prefix: '[EARLY]' });
  const lines: string[] = [];
  const logEntry = vi.fn();
  const getProvider = vi.fn(() => ({
    writer: { logEntry, getEntries: async () => [], destroy: () => undefined },
  }));
  AppLogger.setup({
    mailBridge: {
      sendLog: (line) => lines.push(line),
      logLevel: ['error', 'info'],
      maxLength: 512,
      buildVersion: 'b',
    },
    persisted: { logLevel: ['error'], getProvider },
    // A failing cleaner must not lose lines: the batch is then cleaned in the page, and both lines
    // arrive in their order.
    cleaner: () => Promise.reject(new Error('The worker is gone')),
  });
  logger.info('a');
  logger.error('b', new CoreError('c', { kind: 'X' }));
  await vi.runAllTimersAsync();
  expect(lines).toEqual([
    expect.stringMatching(/^\[CLND\] \[b\] \S+Z \[I\]: \[EARLY\] a$/),
    expect.stringMatching(
      /^\[CLND\] \[b\] \S+Z \[E\]: \[EARLY\] b\. \{"name":"CoreError","message":"\[kind:X\]/,
    ),
  ]);
  expect(getProvider).toHaveBeenCalledTimes(1);
  expect(logEntry.mock.calls.map(([{ level, detail }]) => [level, detail.args[0]])).toContainEqual([
    'error',
    '[EARLY] b',
  ]);
});

it('takes over the errors that the page caught before it started', async () => {
  const runtimeErrors = {
    _: [[{ name: 'Error', message: 'early', stack: 'Error: early\n    at a' }, {}]],
    add: vi.fn(),
  };
  // Must stand before `setup`, which is what hands the page's errors to the runtime logger. That
  // logger adds the prefix and the issue key expected below.
  vi.stubGlobal('runtimeErrors', runtimeErrors);
  AppLogger.setup();
  await vi.runAllTimersAsync();
  expect(plexoLogger.last()?.args?.[0]).toBe('[RUNTIME] [JS] early');
  expect(report).toHaveBeenCalledWith(expect.objectContaining({ message: 'early' }), { issueKey: 'runtime' });
});
