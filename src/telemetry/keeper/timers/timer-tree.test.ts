/*
 * Checks the timer tree with a clock moved by hand, then together with the radar addon, and
 * finally the pending radars alone. Ended timers, warnings and reports are collected in arrays,
 * and where a whole array is compared, its order counts too.
 */
import { expect, it } from 'vitest';
import { createPendingRadars } from '../reporting/pending-radars';
import { createRadarAddon } from '../reporting/radar-addon';
import { createTimerTree, type TimerAddon, type TimerMeta } from './timer-tree';

function start() {
  let time = 0;
  const ended: string[] = [];
  const warnings: string[] = [];
  const addon: TimerAddon = {
    start() {},
    end: ({ name, unit, start: from, end, parent }, isAuto) =>
      ended.push(`${parent ? `${parent.name}/` : ''}${name} ${from}-${end}${unit}${isAuto ? ' auto' : ''}`),
  };
  const tree = createTimerTree({ now: () => time, warn: (text) => warnings.push(text), addons: [addon] });
  return { tree, ended, warnings, wait: (ms: number) => (time += ms) };
}

it('takes starts, units and groups in each of their forms', () => {
  const { tree, ended, wait } = start();
  wait(10);
  const open = tree.group('open', 5, false, 'KB');
  tree.time('inner', 7, 'fps').stop(8);
  // The unit asked for gives way to the group's KB, and the start comes from the clock at 10,
  // hence "auto".
  tree.time('clock', 'fps').stop();
  open.add('child', 1, 2);
  // A unit straight after the start isolates the group, so its line shows no parent and the
  // entries of the open group leave it out. Its end is the clock's 10.
  const isolated = tree.group('isolated', 3, 'raw');
  isolated.stop({ appendix: 'x' });
  tree.group('flagged', true, 'none').stop(11);
  open.stop(20);
  tree.group('named', 'KB').stop(12);
  expect(ended).toEqual([
    'open/inner 7-8KB',
    'open/clock 10-10KB auto',
    'open/child 1-2KB',
    'isolated 3-10raw',
    'flagged 10-11none auto',
    'open 5-20KB',
    'named 10-12KB auto',
  ]);
  expect(isolated.meta).toEqual({ appendix: 'x' });
  expect(open.entries.map(({ name, id }) => [name, id])).toEqual([
    ['inner', 3],
    ['clock', 4],
    ['child', 5],
  ]);
});

it('survives misuse', () => {
  const { tree, ended, warnings } = start();
  const first = tree.time('twice');
  tree.time('twice');
  // Frees the name for both timers, since running ones are looked up by name; the timeEnd after it
  // finds nothing and warns.
  first.stop(1);
  tree.timeEnd('twice');
  const group = tree.group('closed', 0, true);
  group.stop(1);
  group.time('late');
  // Accepted by the ended group because its end is given, while "late" would still be running.
  group.add('late but whole', 0, 1);
  expect(group.entries.map(({ name }) => name)).toEqual(['late but whole']);
  expect(warnings).toEqual(["Timer 'twice' exists", "Timer 'twice' not exists", "Timer 'late' stopped"]);
  expect(ended).toHaveLength(3);
});

// Each row holds a name, a duration, the meta and the expected pairs of radar and measure, with
// false in place of a measure's name. The first bound is inclusive: 300 is "good", 301 is
// "moderate".
it.each<[string, number, TimerMeta | undefined, [string, string | false][]]>([
  [
    'pk-a',
    300,
    { score: [300, 1500, 3000] },
    [
      ['pk-a', false],
      ['pk-a', 'child'],
      ['pk-a', 'good'],
    ],
  ],
  [
    'ut-a',
    301,
    { score: [300, 1500, 3000], appendix: 'b', postfix: 'c' },
    [
      ['ut-a-bc', false],
      ['ut-a-bc', 'child'],
      ['ut-a-bc', 'moderate'],
    ],
  ],
  [
    'pk-a',
    2001,
    { score: 'fetch' },
    [
      ['pk-a', false],
      ['pk-a', 'child'],
      ['pk-a', 'poor'],
    ],
  ],
  [
    'pk-a',
    2001,
    { score: 'fetch', skipPoor: true },
    [
      ['pk-a', false],
      ['pk-a', 'child'],
      ['pk-a', 'needs-imp'],
    ],
  ],
  [
    'pk-a',
    5,
    { score: 'unknown' },
    [
      ['pk-a', false],
      ['pk-a', 'child'],
    ],
  ],
  ['pk-a', 0, undefined, []],
  ['mc-srp', 5, undefined, []],
])('the timer %s of %d ms with %j is reported', (name, duration, meta, expected) => {
  const reported: [string, string | false][] = [];
  const tree = createTimerTree({
    addons: [createRadarAddon((_value, radar, measure) => reported.push([radar, measure]))],
  });
  const group = tree.group(name, 0, true);
  group.add('child', 0, 0);
  // Ends before it starts, and no row expects it, whereas the child of zero length is expected
  // wherever the group is reported.
  group.add('backwards', 1, 0);
  group.stop(duration, meta);
  expect(reported).toEqual(expected);
});

it('gathers what is measured under one name until it is sent', () => {
  const sent: [string, object][] = [];
  const radars = createPendingRadars();
  // Longer than the 32 characters that the expected key keeps.
  const long = 'm'.repeat(40);
  radars.add(1, 'pk-api', false, { dwh: { url: 'u' }, measuresToDwh: true });
  radars.add(2, 'pk-api', 'hit', { measuresToDwh: true, subAppendix: ['a-long-name-of-it'] });
  radars.add(3, 'pk-api', long);
  radars.add(4, 'pk-x', false);
  const send = (name: string | string[], params?: object) => void sent.push([String(name), { ...params }]);
  // No sender is set yet; the values must outlast this flush, as the final list still holds them.
  radars.flush();
  radars.setVexor({ send, sendImmediately: send });
  radars.flush();
  radars.flush(true);
  expect(sent).toEqual([
    [
      'pk-api',
      {
        t: 'pk-api',
        v: 1,
        dwh: { url: 'u', scoreType: 'hit', duration: 2 },
        i: { hit: 2, 'a-long-name-of-it': 2, 'hit_a-long-name': 2, [long.slice(0, 32)]: 3 },
      },
    ],
    ['pk-x', { t: 'pk-x', v: 4, i: {}, skipdwh: true }],
  ]);
});
