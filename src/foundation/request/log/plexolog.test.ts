/*
 * Tests the in-memory log as a whole: nesting of entries, listeners by label, wrapped calls and
 * promises, printing, reading of stack rows and the cut of old entries. Each test makes its own
 * Plexolog, so numbering starts at 1 and no entries carry over. The real wrapping and printing
 * code runs; just the console methods are replaced by recorders.
 */
import { expect, it, vi } from 'vitest';
import { pageConsole } from '@/foundation/page';
import { Entry } from './entry';
import { markUnlogged } from './log-wrapping';
import { Plexolog } from './plexolog';

const labels = (log: Plexolog) => log.entries.map(({ label }) => label);

it('keeps a tree of entries', () => {
  const log = new Plexolog();
  const outer = log.scope('outer');
  const inner = outer.scope('inner', { uuid: 'own' });
  const leaf = inner.add('leaf', [1]);
  // An entry whose arguments carry a uuid takes it as its id and uses up no number, so the leaf
  // after 'own' is 2 and not 3.
  expect(log.chain(log.last?.id ?? 0, ' > ')).toBe('[1] outer > [own] inner > [2] leaf');
  expect(leaf instanceof Entry && leaf.pluck('label')).toEqual(['outer', 'inner', 'leaf']);
  expect([log.closest('own', 'inner'), log.closest(2, 'outer'), log.closest(2, 'none')]).toEqual([
    inner,
    outer,
    null,
  ]);
  expect(log.print(true).replace(/\[\d\d:.*?\]/g, '-')).toBe(
    '- outer\n  - inner: {"uuid":"own"}\n    - leaf: [1]',
  );
});

it('keeps entries about one record apart', () => {
  const log = new Plexolog();
  // The child names the uuid that its parent already holds and is expected to fall back to number
  // 1; one id for both would leave just one of them in the index.
  log.scope('outer', { uuid: 'own' }).add('inner', { uuid: 'own' });
  expect(log.last?.chain(' ')).toBe('[own] outer [1] inner');
});

it('tells listeners of labels, the latest first', () => {
  const log = new Plexolog();
  const heard: string[][] = [];
  const below = (...entries: Entry[]) => heard.push(entries.map(({ label }) => label));
  log.on('leaf', (entry) => heard.push([entry.label]));
  log.on('outer:leaf', below);
  log.add('leaf');
  log.scope('outer').add('leaf');
  log.off('outer:leaf', below);
  log.scope('outer').add('leaf');
  // The first 'leaf' has no 'outer' above it, so one listener hears it. The second reaches the
  // later listener first, with the ancestor in front, then the earlier one. After off just the
  // plain listener is left.
  expect(heard).toEqual([['leaf'], ['outer', 'leaf'], ['leaf'], ['leaf']]);
});

it('logs calls and the callbacks of what they give below their scope', async () => {
  const log = new Plexolog();
  const find = log.wrap('[[Model.find:pending]]', undefined, (id: number) => {
    log.add('inside');
    return id > 0 ? Promise.resolve(id) : Promise.reject(new Error('no'));
  });
  if (typeof find !== 'function') throw new Error('not wrapped');
  expect(log.wrap('x', find)).toBe(find);

  // The native await takes the promise without calling its replaced then, so just the explicit
  // then adds a scope.
  await find(1).then(() => log.add('callback'));
  expect(labels(log)).toEqual([
    '[[Model.find:pending]]',
    'inside',
    '[[Model.find:then:resolved]]',
    'callback',
  ]);
  expect(log.last?.chain().map(({ label }) => label)).toEqual([
    '[[Model.find:pending]]',
    '[[Model.find:then:resolved]]',
    'callback',
  ]);
  await find(0).catch(() => undefined);
  // A promise's catch calls then with no first callback, which is how the label gets 'catch'.
  expect(log.last?.label).toBe('[[Model.find:catch:rejected]]');

  const silent = markUnlogged(Promise.resolve(1));
  log.reset();
  log.wrap(log.scope('own'), silent);
  await silent.then(() => undefined);
  expect(labels(log)).toEqual(['own']);
});

it('survives arguments that have no JSON form, and records nothing while disabled', () => {
  const log = new Plexolog();
  // JSON.stringify throws a TypeError for a bigint, and the entry keeps that error in place of its
  // arguments.
  log.add('big', { size: 10n });
  expect(log.last?.args).toBeInstanceOf(TypeError);
  log.disabled = true;
  const target = () => 1;
  expect([log.add('x'), log.wrap('x', target), log.entries.length]).toEqual([log, target, 1]);
});

it('colours lines by their level and groups what has children', () => {
  const calls: unknown[][] = [];
  for (const method of ['log', 'group', 'groupEnd'] as const) {
    vi.spyOn(pageConsole, method).mockImplementation(
      (...args: unknown[]) => void calls.push([method, ...args]),
    );
  }
  const log = new Plexolog();
  log.scope('Warning: slow', { ms: 5 }).add('plain', [1]);
  log.print();
  expect(calls).toEqual([
    ['group', expect.stringMatching(/^%c.*Warning: slow$/), 'color: #a6a616'],
    ['log', '%c[details] ', 'color: #a6a616', { ms: 5 }],
    ['log', expect.stringMatching(/^\[.*\] plain$/), [1]],
    ['groupEnd'],
  ]);
});

it.each([
  ['    at find (https://a.ru/x.js:1:22)', { fn: 'find', file: 'https://a.ru/x.js', line: 1, column: 22 }],
  ['at /x.js:7', { fn: '<anonymous>', file: '/x.js', line: 7, column: 0 }],
  ['find@https://a.ru/x.js:1:2', { fn: 'find', file: 'https://a.ru/x.js', line: 1, column: 2 }],
  ['https://a.ru/x.js', { fn: '<anonymous>', file: 'https://a.ru/x.js', line: 0, column: 0 }],
  ['at Array.map (<anonymous>)', null],
  ['Error: no', null],
])('reads the stack row "%s"', (row, expected) => {
  expect(new Plexolog().parseStackRow(row)).toEqual(expected);
});

it('drops the oldest entries in the end', () => {
  const log = new Plexolog();
  // This adds 2001 entries. The last one passes the limit of 2000, so the newest 1000 stay, with
  // ids 1002 to 2001 and places counted from 0 again.
  for (let count = 0; count <= 2000; count += 1) log.add('x');
  expect([log.entries.length, log.entries[0]?.idx, log.getEntry(1), log.getEntry(2001)]).toEqual([
    1000,
    0,
    undefined,
    log.last,
  ]);
});
