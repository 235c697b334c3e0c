/*
 * Checks the outputs through an array of lines, and the formats by their exact return values. The
 * first two tests run a real logger and follow its groups as they open, close and are replayed;
 * the other two call formats and padding functions directly.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { timeFormat, zeroPad } from './clock';
import { createLogger } from './create-logger';
import { browserFormat, nodeFormat, plainTextFormat } from './format';
import { createLevelMethods } from './level-methods';
import { createLogEntry, type LogEntry } from './log-entry';
import { arrayOutput } from './output';

// Late entries are replayed from a timer, so a fake clock lets a test look at the lines both
// before and after the replay.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function start() {
  const lines: string[] = [];
  // Returning the bare arguments keeps badges, names and times out of the expected lines.
  const output = arrayOutput({ out: lines, format: ({ args }) => args ?? [] });
  const logger = createLogger({ output, silent: false }, createLevelMethods);
  return { lines, logger };
}

it('shows scopes as groups while they go on', () => {
  const { lines, logger } = start();
  const outer = logger.scope('outer');
  outer.info('one');
  outer.add(createLogEntry('fatal', null, null, ['two', 2]));
  // Again, while the group is still open.
  logger.print();
  // A top-level entry closes the open group, so its line has no indent.
  logger.info('next');
  const group = ['outer', '  | one', '  | two 2'];
  expect(lines).toEqual([...group, ...group, 'next']);
});

it('shows what comes late once more below the headings of its scope', () => {
  const { lines, logger } = start();
  let inner = logger.scope('unused');
  logger.scope('outer', () => {
    inner = logger.scope('inner');
  });
  inner.info('in time');
  logger.info('next');
  // Emptied in place, as the output keeps writing to this same array.
  lines.length = 0;

  inner.info('late');
  inner.info('later');
  // The first late entry only schedules a replay, and the second finds it already scheduled, so
  // both appear under one set of headings.
  expect(lines).toEqual([]);
  vi.runAllTimers();
  logger.info('after');
  expect(lines).toEqual(['outer', '  | inner', '     | late', '     | later', 'after']);

  inner.info('much later');
  vi.runAllTimers();
  // Five lines came before. The replay skips entries already printed, so "late" and "later" do not
  // return.
  expect(lines.slice(5)).toEqual(['outer', '  | inner', '     | much later']);
});

it('writes each kind of console its own values', () => {
  const detail = { a: 1 };
  const entry: LogEntry = {
    ...createLogEntry('info', '❕ ', 'load', ['text', detail]),
    ts: 3_723_042,
    meta: { file: 'a.ts', line: 1, col: 2 },
  };
  // The time stamp is 1 h 2 min 3.042 s; this format leaves it out, while the two below show it as
  // 02:03.042, without the hour.
  expect(nodeFormat(entry, 'app')).toEqual([
    '\x1b[90mapp\x1b[0m',
    '❕ ',
    '\x1b[34m\x1b[4mload\x1b[0m',
    'text',
    detail,
    'a.ts:1:2',
    '\x1b[0m',
  ]);
  // Each placeholder of the first text takes one of the values after it, in order.
  expect(browserFormat(entry, 'app')).toEqual([
    '%c%s %c[%s] %s%c%s%c %c%s %o %s',
    'color: dodgerblue;',
    'app',
    'color: #ccc;',
    '02:03.042',
    '❕ ',
    'text-decoration: underline; font-weight: bold;color: dodgerblue;',
    'load',
    'text-decoration: inherit; font-weight: inherit;',
    'color: dodgerblue;',
    'text',
    detail,
    'a.ts:1:2',
  ]);
  expect(plainTextFormat({ ...entry, args: [1, null, undefined, detail] })).toEqual([
    '[02:03.042]',
    '❕ ',
    '(load)',
    1,
    'null',
    'undefined',
    '{"a":1}',
    'a.ts:1:2',
  ]);
});

it('pads times', () => {
  // The second argument is one less than the width: 7 with 2 gives three digits.
  expect([zeroPad(7), zeroPad(7, 2), zeroPad(42, 2), zeroPad(420, 2), timeFormat(5)]).toEqual([
    '07',
    '007',
    '042',
    '420',
    '00:00.005',
  ]);
});
