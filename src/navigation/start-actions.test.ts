/*
 * Checks how raw address parameters become the prefill of a new event or the ids of an event to
 * open. The creation tests go through parse, which is set anew before each test and passes a fixed
 * current time, so the default hours do not depend on the clock. Faulty creation values are
 * expected to fall back to defaults, whereas an event to open without its ids throws.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';

afterEach(() => {
  vi.unstubAllGlobals();
});

/**
 * At 14:20 the next full hour is 15:00, so an event without a given start runs from at(15) to
 * at(16).
 */
const now = new Date(2024, 2, 5, 14, 20);
/**
 * Local time, whereas the full-day rows expect UTC midnights, which is how Date reads a text that
 * has only a date.
 */
const at = (hour: number, day = 5) => new Date(2024, 2, day, hour);

let parse: (params: Record<string, string>) => object;

beforeEach(async () => {
  const { parseCreateEventActionParams } = await loadWithFlags({}, () => import('./start-actions'));
  parse = (params) => parseCreateEventActionParams(params, now);
});

const wholeRule = { freq: 'WEEKLY', interval: 1, count: null, until: null, months: null, monthdays: null };
const weekdays = [{ day: 'MO', offset: null }];

// The end before the start shows the repair: 9:00 fails the comparison with 10:00, so the end
// becomes 11:00, an hour after the start, and the error flag is set. An unknown createSource or an
// unreadable metric is dropped without setting that flag.
it.each([
  ['nothing given', {}, { from: at(15), to: at(16), fullDay: false, queryParseError: false }],
  [
    'an end before the start',
    { from: at(10).toISOString(), to: at(9).toISOString() },
    { to: at(11), queryParseError: true },
  ],
  ['an unreadable start', { from: 'soon' }, { from: at(15), queryParseError: true }],
  [
    'a full day at the end of all time',
    { from: '9999-12-31', to: '+010000-01-01T00:00:00Z', fullDay: '1' },
    { from: new Date('2024-03-05'), to: new Date('2024-03-06'), queryParseError: true },
  ],
  [
    'a full day',
    { fullDay: '1' },
    { fullDay: true, from: new Date('2024-03-05'), to: new Date('2024-03-06') },
  ],
  [
    'addresses',
    { emails: 'a@b.example, a@b.example ,nobody' },
    { emails: ['a@b.example'], attendeesCount: 1 },
  ],
  ['more attendees than addresses', { emails: 'a@b.example', attendeesCount: '5' }, { attendeesCount: 5 }],
  [
    'a whole rule',
    { recurrence: JSON.stringify({ ...wholeRule, weekdays }) },
    { recurrence: { ...wholeRule, weekdays }, queryParseError: false },
  ],
  [
    'half a rule',
    { recurrence: '{"freq":"WEEKLY","interval":1}' },
    { recurrence: undefined, queryParseError: true },
  ],
  [
    'reminders',
    { reminders: '[{"type":"web_push","interval":60}]' },
    { reminders: [{ type: 'web_push', interval: 60 }] },
  ],
  [
    'unknown values',
    { createSource: 'SuperApp', focus: 'none', metric: '{', specProject: 'zire' },
    {
      createSource: undefined,
      focus: 'none',
      metric: undefined,
      specProject: undefined,
      queryParseError: false,
    },
  ],
])('a new event from %s', (_name, params, expected) => {
  // Only the keys named in a row are compared, so a row can list just what it is about.
  expect(parse(params as Record<string, string>)).toMatchObject(expected);
});

it('hidden fields that cannot be read are reported once', async () => {
  const dispatchError = vi.fn();
  vi.stubGlobal('coreLogger', { dispatchError });
  expect(parse({ hiddenFields: '["call","location"]' })).toMatchObject({
    hiddenFields: ['call', 'location'],
  });
  expect(parse({ hiddenFields: '["title"]' })).toMatchObject({ hiddenFields: undefined });
  parse({ hiddenFields: '[' });
  // An unknown section and broken JSON both count as faults, but the module's flag lets only the
  // first one through.
  expect(dispatchError).toHaveBeenCalledTimes(1);
});

it('an event to open needs its two ids', async () => {
  const { parseOpenEventActionParams } = await import('./start-actions');
  // The texts "null" and "x" end up undefined, which toEqual treats as absent; the unknown z is
  // passed along.
  expect(
    parseOpenEventActionParams({ uid: 'A', calendar: 'B', recurrenceId: 'null', openSource: 'x', z: '1' }),
  ).toEqual({
    uid: 'A',
    calendar: 'B',
    z: '1',
  });
  expect(() => parseOpenEventActionParams({ uid: 'A' })).toThrow('Incorrect open event action params');
});

it('drops a metric that is nested too deep to be written again', () => {
  expect(parse({ metric: '[[1]]' })).toMatchObject({ metric: [[1]] });
  // Splitting at 7000 opening brackets gives 7001 pieces, far above the limit of 200, so the text
  // is dropped before it is parsed. The metric [[1]] gives 3.
  expect(parse({ metric: `${'['.repeat(7000)}${']'.repeat(7000)}` })).toMatchObject({ metric: undefined });
});
