/*
 * Checks the start and end times offered for an event, on ordinary days and on days when the
 * clocks change. Dates are built from local fields, so the clock-change cases switch
 * process.env.TZ before they build theirs, and the zone found at the start is put back after every
 * test.
 */
import { afterEach, expect, it } from 'vitest';
import { getEndTimeOptions, getStartTimeOptions, type TimeOption } from './time-options';

const ownTimezone = process.env.TZ;

afterEach(() => {
  // Assigning undefined to an environment entry would store the text "undefined", so a zone that
  // was unset has to be deleted.
  if (ownTimezone === undefined) delete process.env.TZ;
  else process.env.TZ = ownTimezone;
});

const at = (day: number, hours: number, minutes = 0) => new Date(2027, 0, day, hours, minutes);
const texts = (options: TimeOption[]) => options.map(({ text }) => text);
const selected = (options: TimeOption[]) => texts(options.filter((option) => option.selected));

it('offers starts every half hour at the minute of the current one', () => {
  const options = getStartTimeOptions(at(5, 10, 15));
  expect([options.length, options[0]?.text, options[47]?.text]).toEqual([48, '00:15', '23:45']);
  expect(selected(options)).toEqual(['10:15']);
  // The last of the 48 steps lies 45 + 47 × 30 = 1455 minutes after midnight, which is 00:15 of
  // the next day.
  expect(getStartTimeOptions(at(5, 10, 45))[47]?.value).toEqual(at(6, 0, 15));
});

it.each([
  ['gains an hour', 'America/Los_Angeles', '2027-11-07T10:00', 48],
  ['loses one', 'America/Los_Angeles', '2027-03-14T10:00', 46],
  ['loses its first', 'America/Santiago', '2027-09-05T10:00', 46],
])('offers starts until the end of a day that %s', (_change, timezone, start, count) => {
  // The zone must be set first: a date string without an offset is read in the zone of that
  // moment.
  process.env.TZ = timezone;
  const times = texts(getStartTimeOptions(new Date(start)));
  // A set as large as the list shows that no time is offered twice, not even in the repeated hour.
  expect([new Set(times).size, times.length, times.at(-1)]).toEqual([count, count, '23:30']);
});

it('offers ends for a day from the start, with their lengths', () => {
  const options = getEndTimeOptions({ from: at(5, 10), to: at(5, 11) });
  expect(texts(options).slice(0, 4)).toEqual([
    '10:00 (0 мин.)',
    '10:30 (30 мин.)',
    '11:00 (1 ч.)',
    '11:30 (1.5 ч.)',
  ]);
  expect(texts(options)).toContain('6 янв. 00:00 (14 ч.)');
  // The 48 half hours take the indexes 0 to 47, so the closing option stands at 48.
  expect(options[48]).toMatchObject({ text: 'Больше 24 ч.', value: at(6, 10) });
  expect(selected(options)).toEqual(['11:00 (1 ч.)']);
});

it('begins with quarters of an hour when asked to', () => {
  const options = getEndTimeOptions({ from: at(5, 10), to: at(5, 11) }, true).slice(0, 6);
  expect(options.map(({ shortLabel }) => shortLabel).join(' ')).toBe('10:00 10:15 10:30 10:45 11:00 11:30');
});

it('offers the times of the last day for a long event', () => {
  const options = getEndTimeOptions({ from: at(5, 10, 10), to: at(7, 9, 10) });
  expect([options[0]?.value, options.length, selected(options)]).toEqual([at(7, 0, 10), 48, ['09:10']]);
});
