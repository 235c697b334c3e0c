/*
 * Drives the layered logger under fake timers, with a recording layer, a failing one and the real
 * bridge and persisted layers. The tests follow a line from the logger through queue, cleaner and
 * layers, and count cleaner calls to tell how many batches were made.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { cleanLogEntries } from '../cleaning/clean-log-entries';
import { createLogger } from '../create-logger';
import { createLevelMethods } from '../level-methods';
import { LayeredLogger } from './layered-logger';
import type { LayerRecord, LogLayer } from './log-layer';
import { MailBridgeLogLayer } from './mail-bridge-log-layer';
import { PersistedLogLayer } from './persisted-log-layer';

beforeEach(() => {
  // The clock is fixed because the native lines compared below contain the time.
  vi.useFakeTimers({ now: new Date('2026-12-20T19:34:11.123Z') });
  // Lines of a worker would say so.
  vi.stubGlobal('window', globalThis);
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

function start(...layers: LogLayer[]) {
  const plexoLogger = createLogger({ silent: true }, createLevelMethods);
  // The spy still cleans for real; it only adds the count of batches.
  const cleaner = vi.fn(cleanLogEntries);
  const logger = new LayeredLogger({ plexoLogger, cleaner, layers, prefix: '[P]' });
  return { plexoLogger, cleaner, logger };
}

/**
 * Has no takes method, so lines of every level are wanted. In the joined text an undefined part is
 * empty and an object reads '[object Object]'.
 */
class Recorder implements LogLayer {
  readonly lines: string[] = [];
  async apply({ level, msg, detail, plexo }: LayerRecord): Promise<void> {
    this.lines.push([level, msg, detail, plexo.msg, plexo.details].join('|'));
  }
}

/**
 * Placed ahead of the recorder in the tests, so a failure that stopped the other layers would show
 * as missing lines.
 */
class Broken implements LogLayer {
  apply(): Promise<void> {
    return Promise.reject(new Error('no'));
  }
}

it('hands lines on in one batch when there is time, whatever a layer does', async () => {
  const recorder = new Recorder();
  const { logger, cleaner, plexoLogger } = start(new Broken(), recorder);
  void logger.log('info', 'a');
  void logger.log('warn', 'b', { token: 'x' });
  // One millisecond short of the batch timeout of 1000: the logger has both lines already, the
  // layers have none.
  await vi.advanceTimersByTimeAsync(999);
  expect([plexoLogger.entries().length, recorder.lines]).toEqual([2, []]);
  await vi.advanceTimersByTimeAsync(1);
  // The raw detail arrives as the object itself, next to the cleaned JSON text in which the token
  // is cut.
  expect(recorder.lines).toEqual(['info|a||[P] a|', 'warn|b|[object Object]|[P] b|{"token":"<<CUT>>"}']);
  expect(cleaner).toHaveBeenCalledTimes(1);
});

it('sends an error at once, with all that was logged before it', async () => {
  const recorder = new Recorder();
  const { logger, cleaner } = start(recorder);
  void logger.log('info', 'a');
  void logger.log('info', 'b');
  // Waiting for an error waits for the flush, which takes the two queued lines along, in order.
  await logger.log('error', 'c');
  expect(recorder.lines.map((line) => line.split('|')[1])).toEqual(['a', 'b', 'c']);
  // Runs whatever is still scheduled, to show that no second batch follows the flush.
  await vi.runAllTimersAsync();
  expect(cleaner).toHaveBeenCalledTimes(1);
});

it('neither keeps nor cleans a line that no layer wants', async () => {
  const sendLog = vi.fn();
  const persisted = new PersistedLogLayer({
    enabled: Promise.resolve(false),
    getProvider: () => {
      throw new Error('must not open');
    },
  });
  // These levels are known at once, so the bridge turns down both 'error' and 'info' from the
  // start.
  const bridge = new MailBridgeLogLayer({ sendLog, logLevel: ['warn'], maxLength: 5, buildVersion: 'b' });
  const { logger, cleaner, plexoLogger } = start(bridge, persisted);
  // The first line finds out that nothing is to be persisted.
  await logger.log('error', 'a');
  // By now the promised false has arrived, so neither layer wants this line or the next: one
  // cleaning in all, for 'a', though the logger got three lines.
  await logger.log('error', 'b');
  void logger.log('info', 'c');
  await vi.runAllTimersAsync();
  expect([cleaner.mock.calls.length, plexoLogger.entries().length, sendLog.mock.calls.length]).toEqual([
    1, 3, 0,
  ]);
});

it('writes native lines, cutting long details but those of errors', async () => {
  const lines: string[] = [];
  const layer = new MailBridgeLogLayer({
    sendLog: (line) => lines.push(line),
    logLevel: () => ['warn', 'error'],
    maxLength: 4,
    buildVersion: Promise.resolve('master:1'),
  });
  const { logger } = start(layer);
  void logger.log('warn', 'a');
  void logger.log('warn', 'b', 'long');
  // The error flushes both warnings with it. As JSON, 'long' has six characters with its quotes,
  // so a limit of 4 leaves '"lon' of the warning's detail.
  await logger.log('error', 'c', 'long');
  const heading = '[CLND] [master:1] 2026-12-20T19:34:11.123Z';
  expect(lines).toEqual([
    `${heading} [W]: [P] a`,
    `${heading} [W]: [P] b. "lon... [TRIMMED: 6 chars]`,
    `${heading} [E]: [P] c. "long"`,
  ]);
});

it('names the worker that a line comes from, and finds layers', async () => {
  // Without the stubbed window the code takes itself to be in a worker, and the message gains
  // '[WW]'.
  vi.unstubAllGlobals();
  const recorder = new Recorder();
  const { logger } = start(new Broken(), recorder);
  await logger.log('error', 'open');
  expect(recorder.lines).toEqual(['error|open||[WW] [P] open|']);
  expect([logger.findLayer(Recorder), logger.findLayer('Recorder'), logger.findLayer('None')]).toEqual([
    recorder,
    recorder,
    undefined,
  ]);
});
