/*
 * Pins down which starts `expandOccurrences` gives at the edges of an interval, and how its caps
 * on running and total occurrences act. The cases vary one daily hour from 4 March 2024, in UTC.
 */
import { expect, it } from 'vitest';
import { expandOccurrences, hasAnyOccurrence } from './expand-occurrences';

const HOUR = { from: '2024-03-04T10:00:00Z', to: '2024-03-04T11:00:00Z', fullDay: false };

function expand(from: string, to: string, members: object = {}) {
  const series = { ...HOUR, recurrence: { freq: 'DAILY' }, ...members };
  const transform = (start: number) => new Date(start).toISOString().slice(5, 13);
  return expandOccurrences(series, { interval: { from, to }, transform, timezone: 'UTC' });
}

// Where several overlap, each lasts 71 hours: that of 4 March is over on the 7th at 9:00, and that
// of 8 March starts just as the interval ends.
it.each([
  ['one that is running', '2024-03-05T10:30:00Z', '2024-03-05T12:00:00Z', {}, ['03-05T10']],
  ['none that ends just then', '2024-03-05T11:00:00Z', '2024-03-05T12:00:00Z', {}, []],
  ['none that starts just then', '2024-03-05T09:00:00Z', '2024-03-05T10:00:00Z', {}, []],
  [
    'several that overlap',
    '2024-03-08T00:00:00Z',
    '2024-03-08T10:00:00Z',
    { to: '2024-03-07T09:00:00Z' },
    ['03-05T10', '03-06T10', '03-07T10'],
  ],
  [
    'one without length, at both ends',
    '2024-03-05T10:00:00Z',
    '2024-03-06T10:00:00Z',
    { to: HOUR.from },
    ['03-05T10', '03-06T10'],
  ],
])('finds %s', (_name, from, to, members, expected) => {
  expect(expand(from, to, members)).toEqual(expected);
});

it('gives the latest few of a daily event that lasts for years', () => {
  const found = expand('2030-03-05T12:00:00Z', '2030-03-07T12:00:00Z', { to: '2034-03-04T10:00:00Z' });
  expect(found.slice(-3)).toEqual(['03-05T10', '03-06T10', '03-07T10']);
  // Ten still running, from 24 February to 5 March, and the two that start inside.
  expect(found).toHaveLength(12);
});

it('never gives more than a thousand', () => {
  const wholeDays = { from: '2024-03-04T00:00:00Z', to: '2024-03-05T00:00:00Z', fullDay: true };
  // The day of 5 March ends as the interval begins. One start beyond the cap is fetched, so a
  // thousand still remain.
  expect(expand('2024-03-06T00:00:00Z', '2034-01-01T00:00:00Z', wholeDays)).toHaveLength(1000);
});

it('tells a series from which every occurrence was taken', () => {
  const recurrence = { freq: 'DAILY', count: 2, exdates: ['2024-03-04T10:00:00Z'] };
  expect(hasAnyOccurrence({ ...HOUR, recurrence }, 'UTC')).toBe(true);
  // Exceptions use up the count: it does not run on to 6 March instead.
  recurrence.exdates.push('2024-03-05T10:00:00Z');
  expect(hasAnyOccurrence({ ...HOUR, recurrence }, 'UTC')).toBe(false);
});
