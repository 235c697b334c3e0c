/*
 * Runs the range hook as a form would and compares the range that results, in four time zones, two
 * of which change their clocks near the dates used. Ranges are written as short texts: one helper
 * parses them into dates, and another writes the result back in the same notation. The small step
 * builders wrap the hook's handlers, so a case reads as a list of what a person does, one after
 * another. Times are local while full days are kept as midnights in UTC, and the helpers have to
 * keep the two apart.
 */
import { act, renderHook } from '@testing-library/react';
import { format } from 'date-fns';
import { useState } from 'react';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { toIsoDate } from '@/foundation/dates';
import { type DateTimeRange, toStoredRange } from './date-time-range';
import { type DateTimeRangeControls, useDateTimeRange } from './use-date-time-range';

/** "03-10 10:00" is a local time, "03-10" a stored full day. */
const at = (text: string) => new Date(`2027-${text.replace(' ', 'T')}`);
/**
 * Local midnight, as a day picker would give it. Without the time the text would be read as
 * midnight in UTC, which is the stored form.
 */
const day = (text: string) => at(`${text} 00:00`);

function parseRange(text: string): DateTimeRange {
  const [from = '', to = ''] = text.split(' – ');
  // A colon in the first half decides for both ends: "03-10 – 03-11" is a full-day range whose
  // end, 03-11, is not part of it.
  return { from: at(from), to: at(to), fullDay: !from.includes(':') };
}

function writeRange({ from, to, fullDay }: DateTimeRange): string {
  // Cuts off the year and a midnight in UTC. A full-day end at another hour would keep its time in
  // the text and so fail the comparison.
  const write = (date: Date) =>
    fullDay ? date.toISOString().slice(5).replace('T00:00:00.000Z', '') : format(date, 'MM-dd HH:mm');
  return `${write(from)} – ${write(to)}`;
}

type Step = (controls: DateTimeRangeControls) => void;

/**
 * The range lives in state outside the hook, which takes it as a prop and reports changes through
 * onChange. The same hook instance serves all steps, so what it remembers from one step is there
 * for the next.
 */
function run(initial: string, steps: Step[]): DateTimeRangeControls {
  const { result } = renderHook(() => {
    const [range, onChange] = useState(parseRange(initial));
    return useDateTimeRange({ range, onChange });
  });
  // One act for each step: the component renders again before the next step reads result.current,
  // which then holds handlers that know the changed range.
  for (const step of steps) act(() => step(result.current));
  return result.current;
}

/**
 * A new start takes the end along at the same length on the clock, so 10:00 – 11:00 moved to 12:00
 * ends at 13:00. An end at 23:59 stays at that time instead.
 */
const timeFrom =
  (text: string): Step =>
  (controls) =>
    controls.handleTimeFrom(at(text));
/**
 * The day in the text is not final. If the range is shorter than a day, an hour later than that of
 * the start is put on the start's own day: after 03-10 20:00, a choice of 03-11 22:00 becomes
 * 03-10 22:00.
 */
const timeTo =
  (text: string): Step =>
  (controls) =>
    controls.handleTimeTo(at(text));
/**
 * With a time the text is a local moment. Without one it is a local day, which the handler turns
 * into the stored form for a full-day range.
 */
const dateFrom =
  (text: string): Step =>
  (controls) =>
    controls.handleDateFrom(text.includes(':') ? at(text) : day(text));
/**
 * For a full-day range this names the last day, which is included: "03-14" is stored with the end
 * 03-15. A date before the start is raised to the start's day, so 03-08 11:00 becomes 03-10 11:00
 * for an event that begins on 03-10 at 10:00.
 */
const dateTo =
  (text: string): Step =>
  (controls) =>
    controls.handleDateTo(text.includes(':') ? at(text) : day(text));
/**
 * Switching on makes the hook remember the timed range, and switching off takes its hours back,
 * moved by as many days as the full-day range has moved meanwhile. A range that was full-day from
 * the beginning has no such hours and takes the coming one.
 */
const fullDay =
  (isOn: boolean): Step =>
  (controls) =>
    controls.handleFullDayChange(isOn);
/**
 * Goes straight to the blur handler with the final text. One that cannot be read as a time leaves
 * the range as it was.
 */
const typedFrom =
  (text: string): Step =>
  (controls) =>
    controls.handleInputFromBlur(text);

// Clocks change on 14 March in Los Angeles and on 4 April in Auckland.
describe.each(['America/Los_Angeles', 'Europe/Moscow', 'Asia/Kolkata', 'Pacific/Auckland'])(
  'in %s',
  (zone) => {
    beforeEach(() => {
      // The zone comes before the clock, because the text of the current time is read as local
      // time.
      vi.stubEnv('TZ', zone);
      // At 14:20 the coming hour is 15:00, which the cases without earlier hours expect.
      vi.setSystemTime(at('03-01 14:20'));
    });
    afterEach(() => {
      vi.unstubAllEnvs();
      vi.useRealTimers();
    });

    const hour = '03-10 10:00 – 03-10 11:00';
    // Each case has a name, the initial range, the steps and the expected range. An end before the
    // start is tried a day later and accepted up to 16 hours: 20:00 to 08:00 makes 12 and becomes
    // a night, while 10:00 to 09:00 would make 23, so the old length stays and the end is 11:00
    // again.
    it.each<[string, string, Step[], string]>([
      ['a new start keeps the length', hour, [timeFrom('03-10 12:00')], '03-10 12:00 – 03-10 13:00'],
      [
        'so does a new day beyond a clock change',
        hour,
        [dateFrom('04-10 10:00')],
        '04-10 10:00 – 04-10 11:00',
      ],
      [
        'and days away from one',
        '03-13 10:00 – 03-15 10:00',
        [dateFrom('03-23 10:00')],
        '03-23 10:00 – 03-25 10:00',
      ],
      ['an end time before the start is refused', hour, [timeTo('03-10 09:00')], hour],
      [
        'a night ends on the next day',
        hour,
        [timeFrom('03-10 20:00'), timeTo('03-10 08:00')],
        '03-10 20:00 – 03-11 08:00',
      ],
      [
        'also one with the handover',
        hour,
        [timeFrom('03-10 19:30'), timeTo('03-10 08:30')],
        '03-10 19:30 – 03-11 08:30',
      ],
      [
        'and is an evening again with a later end',
        hour,
        [timeFrom('03-10 20:00'), timeTo('03-10 08:00'), timeTo('03-11 22:00')],
        '03-10 20:00 – 03-10 22:00',
      ],
      [
        'so is a saved one',
        '03-10 20:00 – 03-11 08:00',
        [timeTo('03-11 22:00')],
        '03-10 20:00 – 03-10 22:00',
      ],
      [
        'and an hour until midnight',
        '03-10 23:00 – 03-11 00:00',
        [timeTo('03-11 23:30')],
        '03-10 23:00 – 03-10 23:30',
      ],
      [
        'a start after which it ends at night',
        hour,
        [timeFrom('03-10 23:30'), timeTo('03-11 23:45')],
        '03-10 23:30 – 03-10 23:45',
      ],
      [
        'a night may become longer',
        hour,
        [timeFrom('03-10 20:00'), timeTo('03-10 08:00'), timeTo('03-11 08:30')],
        '03-10 20:00 – 03-11 08:30',
      ],
      [
        'a day and a night stay',
        '03-10 08:00 – 03-11 08:00',
        [timeTo('03-11 09:00')],
        '03-10 08:00 – 03-11 09:00',
      ],
      [
        'a night becomes a whole day',
        '03-10 20:00 – 03-11 08:00',
        [timeTo('03-11 20:00')],
        '03-10 20:00 – 03-11 20:00',
      ],
      [
        'a new end sets the length',
        hour,
        [timeTo('03-10 12:30'), timeFrom('03-10 08:00')],
        '03-10 08:00 – 03-10 10:30',
      ],
      ['an end date before the start leaves the hour', hour, [dateTo('03-08 11:00')], hour],
      [
        'and a visit its last hour',
        '03-10 10:00 – 03-12 11:00',
        [dateTo('03-08 11:00')],
        '03-10 10:00 – 03-10 11:00',
      ],
      [
        'a night on one date ends the next morning',
        '03-10 20:00 – 03-12 08:00',
        [dateTo('03-10 08:00')],
        '03-10 20:00 – 03-11 08:00',
      ],
      [
        'a moment stays one',
        '03-10 10:00 – 03-10 10:00',
        [dateTo('03-08 10:00')],
        '03-10 10:00 – 03-10 10:00',
      ],
      [
        '23:59 stays on a new day',
        '03-10 20:00 – 03-10 23:59',
        [dateFrom('03-11 20:00')],
        '03-11 20:00 – 03-11 23:59',
      ],
      [
        '23:59 does not spill into the next day',
        '03-10 23:00 – 03-10 23:59',
        [timeFrom('03-10 23:30')],
        '03-10 23:30 – 03-10 23:59',
      ],
      [
        '23:59 keeps its distance in days',
        '03-10 23:00 – 03-12 23:59',
        [timeFrom('03-10 23:30')],
        '03-10 23:30 – 03-12 23:59',
      ],
      ['a typed time counts', hour, [typedFrom('9:05')], '03-10 09:05 – 03-10 10:05'],
      ['what is no time does not', hour, [typedFrom('24:00'), typedFrom('')], hour],
      ['a late evening becomes its own day', '03-14 23:30 – 03-15 00:30', [fullDay(true)], '03-14 – 03-15'],
      ['and so does an early morning', '04-04 00:30 – 04-04 01:00', [fullDay(true)], '04-04 – 04-05'],
      ['a visit keeps its days', '03-12 18:00 – 03-16 10:00', [fullDay(true)], '03-12 – 03-17'],
      ['until midnight it has no other', '03-12 18:00 – 03-16 00:00', [fullDay(true)], '03-12 – 03-16'],
      ['the times come back after full day', hour, [fullDay(true), fullDay(false)], hour],
      [
        'on the day that was chosen meanwhile',
        hour,
        [fullDay(true), dateFrom('03-12'), fullDay(false)],
        '03-12 10:00 – 03-12 11:00',
      ],
      [
        'also those of a visit that ends at midnight',
        '03-10 20:00 – 03-13 00:00',
        [fullDay(true), fullDay(false)],
        '03-10 20:00 – 03-13 00:00',
      ],
      [
        'or has become shorter',
        '03-02 06:00 – 03-06 07:00',
        [fullDay(true), dateTo('03-02'), fullDay(false)],
        '03-02 06:00 – 03-02 07:00',
      ],
      ['or on several', hour, [fullDay(true), dateTo('03-12'), fullDay(false)], '03-10 10:00 – 03-12 11:00'],
      [
        'a night that has become a visit ends on its last day',
        '03-10 20:00 – 03-11 08:00',
        [fullDay(true), dateTo('03-12'), fullDay(false)],
        '03-10 20:00 – 03-12 08:00',
      ],
      [
        'and a visit of one day the next morning',
        '03-10 20:00 – 03-12 08:00',
        [fullDay(true), dateTo('03-10'), fullDay(false)],
        '03-10 20:00 – 03-11 08:00',
      ],
      [
        'without any, the coming hour is taken',
        '03-10 – 03-11',
        [fullDay(false)],
        '03-10 15:00 – 03-10 15:30',
      ],
      ['on all its days', '03-10 – 03-13', [fullDay(false)], '03-10 15:00 – 03-12 15:30'],
      ['which it keeps', '03-10 – 03-12', [fullDay(false), fullDay(true)], '03-10 – 03-12'],
      ['one day moves to the day of its end', '03-10 – 03-11', [dateFrom('03-11')], '03-11 – 03-12'],
      ['three days move as three', '03-13 – 03-16', [dateFrom('03-14')], '03-14 – 03-17'],
      ['moved past their end they become one', '03-10 – 03-13', [dateFrom('04-04')], '04-04 – 04-05'],
      ['the picked last day is included', '03-10 – 03-11', [dateTo('03-14')], '03-10 – 03-15'],
      ['a last day before the first leaves one day', '03-10 – 03-13', [dateTo('03-02')], '03-10 – 03-11'],
    ])('%s', (_name, initial, steps, expected) => {
      expect(writeRange(run(initial, steps).currentDateValues)).toBe(expected);
    });

    it('shows the first and the last day of a full-day range', () => {
      // The stored end 05-06 is the midnight after the last day, so 05-05 is to be shown. West of
      // Greenwich a stored midnight falls on the evening before, which would show a day too early
      // if it were read as local time.
      const { localStart, dateToPlaceholder } = run('05-03 – 05-06', []);
      expect([localStart, dateToPlaceholder].map(toIsoDate)).toEqual(['2027-05-03', '2027-05-05']);
    });

    it('stores local days as their dates and leaves stored ones alone', () => {
      // Local ends one hour apart, marked as full-day, are to become one whole day.
      const local = { from: day('03-14'), to: at('03-14 01:00'), fullDay: true };
      expect(writeRange(toStoredRange(local))).toBe('03-14 – 03-15');
      // A second conversion must change nothing, or a range that passes through twice would shift
      // its days.
      expect(writeRange(toStoredRange(toStoredRange(local)))).toBe('03-14 – 03-15');
    });
  },
);
