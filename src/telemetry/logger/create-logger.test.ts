/*
 * Drives a logger with the standard level methods and reads the tree of entries that it builds.
 * Everything here happens within the call, so results are checked right after it, without timers.
 * The tests go from single entries and their limit to the arguments of a scope, nesting, contexts
 * that are picked up again later, and printing.
 */
import { expect, it, vi } from 'vitest';
import { createLogger } from './create-logger';
import { createLevelMethods } from './level-methods';
import type { LogEntry } from './log-entry';
import { getLoggerContext, revertLoggerContext, switchLoggerContext } from './logger-context';
import type { LoggerOptions } from './logger-options';

/**
 * Silent unless a test says otherwise, as its options are spread last.
 */
const create = (options: LoggerOptions = {}) =>
  createLogger({ silent: true, ...options }, createLevelMethods);
const args = (entries: LogEntry[]) => entries.map((entry) => entry.args);

it('keeps the latest entries, each with its level, its mark and its time', () => {
  const logger = create({ storeLast: 2, time: 'DATE' });
  const first = logger.info('a', { b: 1 });
  logger.warn('b');
  // Numbers go up by one for each entry and are not given out anew when old entries drop out: a is
  // n, b is n + 1, c is n + 2.
  expect(logger.debug('c').cid).toBe(first.cid + 2);
  expect(args(logger.entries())).toEqual([['b'], ['c']]);
  expect(first).toMatchObject({ level: 'info', badge: '❕ ', label: null, args: ['a', { b: 1 }] });
  expect(Date.now() - first.ts).toBeLessThan(1000);
  // The order matters: the first `clear` hands back both entries, and the two calls after it must
  // find nothing.
  expect([logger.clear().length, logger.last(), logger.clear()]).toEqual([2, null, []]);
});

it('leaves the way up out of copies', () => {
  const logger = create();
  const entry = logger.scope('outer').info('x');
  expect(entry.parent).toBe(logger.last());
  // Both ways of copying take enumerable members only. If `parent` were one, JSON.stringify would
  // fail on the loop from entry to scope and back.
  expect([JSON.parse(JSON.stringify(entry)).parent, { ...entry }.parent]).toEqual([undefined, undefined]);
});

it('takes a source position off the values', () => {
  const logger = create();
  expect(logger.add(['a.ts', 3, 5], 'x')).toMatchObject({
    meta: { file: 'a.ts', line: 3, col: 5 },
    args: ['x'],
  });
  // With column 0 the list is no position, so it stays an ordinary first argument.
  expect(logger.add(['a.ts', 1, 0], 'x')).toMatchObject({ meta: null, args: [['a.ts', 1, 0], 'x'] });
  const error = logger.error('x');
  expect(logger.add(error, 'ignored')).toBe(error);
});

it('reads the arguments of a scope', () => {
  const logger = create();
  const callback = vi.fn();
  const detail = { id: 1 };
  logger.scope('a', detail);
  logger.scope('b', callback);
  logger.scope(['f.ts', 1, 1], 'c', detail, callback);
  // Callbacks are never stored among the arguments; only the label and the detail are.
  expect(args(logger.entries())).toEqual([['a', detail], ['b'], ['c', detail]]);
  expect(callback).toHaveBeenCalledTimes(2);
  expect([logger.last()?.meta?.file, logger.scope()]).toEqual(['f.ts', undefined]);
});

it('collects in a scope what is logged while its callback runs', () => {
  const logger = create();
  // The callback runs before `scope` returns. Lines of the outer logger and of the scope's own
  // object both land in the group, and `deep` goes one level further down, so it is not in the
  // list below.
  const scope = logger.scope('load', (own) => {
    logger.info('inside');
    own.info('own');
    logger.scope('deeper').info('deep');
  });
  logger.info('outside');
  // Only the open scope counts, not the object that it is called on.
  scope.scope('beside');
  // A scope's own methods stay tied to its entry after the callback is over.
  scope.info('late');
  expect(args(scope.scope().entries)).toEqual([['inside'], ['own'], ['deeper'], ['late']]);
  expect(args(logger.entries())).toEqual([['load'], ['outside'], ['beside']]);

  const fail = () => {
    throw new Error('no');
  };
  expect(() => logger.scope('failing', fail)).toThrow('no');
  // The error passes through, yet the context is restored on the way, so the next line lands at
  // the root again.
  expect([getLoggerContext(), logger.info('x').parent?.label]).toEqual([null, '#root']);
});

it('lets what runs later log into a scope again', () => {
  const logger = create();
  let context = getLoggerContext();
  const scope = logger.scope('load', () => {
    // Keeps the context while the scope is open, for use after the callback has ended.
    context = getLoggerContext();
  });
  const saved = switchLoggerContext(context, scope);
  logger.info('answer');
  // Gives back what the switch returned; without it `next` would land in the scope as well.
  revertLoggerContext(saved);
  logger.info('next');
  expect(args(scope.scope().entries)).toEqual([['answer']]);
  expect(args(logger.entries())).toEqual([['load'], ['next']]);
});

it('prints unless told otherwise, and again on demand', () => {
  const output = vi.fn();
  // An explicit undefined overwrites both the helper's `true` and the logger's default, and only
  // `true` stops the output.
  const logger = create({ output, silent: undefined, name: 'app' });
  const line = logger.scope('a').info('b');
  expect(output).toHaveBeenLastCalledWith(line, 'app');
  logger.setup({ silent: true });
  logger.info('c');
  expect(output).toHaveBeenCalledTimes(2);
  logger.print();
  // Skips the two calls from before. Printing again goes depth first, includes `c`, which was
  // stored in silence, and ends with a call with null.
  expect(output.mock.calls.slice(2).map(([entry]) => entry?.args?.[0])).toEqual(['a', 'b', 'c', undefined]);
});

it('refuses methods that would hide its own', () => {
  expect(() => createLogger({}, () => ({ m: 1 }))).toThrow('[plexoLogger] "m" is a reserved identifier');
});
