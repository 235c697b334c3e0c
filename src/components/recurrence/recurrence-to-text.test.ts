/*
 * Pins the Russian phrases for recurrence rules and the select options that are built on them.
 * Most cases share one Friday as the start, so a rule that names no day shows in its phrase what
 * it borrows from there. The time zone case loads its own copies of the modules with a flag
 * switched on, while the others use the plain imports.
 */
import { expect, it, vi } from 'vitest';
import type { WeekDayName } from '@/config';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { WEEKDAYS } from '@/foundation/dates';
import { type FormRecurrence, withRecurrenceDefaults } from './form-recurrence';
import { getRecurrencePresetOptions, getRecurrenceSelectOptions } from './preset-options';
import { recurrenceToText } from './recurrence-to-text';
import { MONTH_DAY_NUMBERS } from './vocabulary';
import { getWeekdayOccurrence, toWeekdayEntries } from './weekdays';

/**
 * Months count from zero, so 2 is March. The date is built from local parts and stays the 20th in
 * whatever zone the tests run.
 */
const friday = new Date(2026, 2, 20);
const weekly = (days: readonly WeekDayName[], interval = 1) =>
  ({ freq: 'WEEKLY', interval, weekdays: toWeekdayEntries(days) }) as const;
/**
 * The offset may be null, to cover a rule that does not say which weekday of the month it means.
 */
const monthly = (day: WeekDayName, offset: number | null, interval = 1): Partial<FormRecurrence> => ({
  freq: 'MONTHLY',
  interval,
  weekdays: [{ day, offset }],
});

// The phrase comes first because it is also the title of the case. Many rows sit on an edge:
// `count` wins over `until`, an interval of 0 reads as 1, two weekdays keep the given order while
// three or more are sorted, and a fifth weekday reads as the last.
it.each<[string, Partial<FormRecurrence>]>([
  ['Не повторять, 5 раз', { count: 5 }],
  ['Каждый второй день, 3 раза', { freq: 'DAILY', interval: 2, count: 3, until: '2026-06-05T12:00:00' }],
  ['Каждый 11 день, 21 раз', { freq: 'DAILY', interval: 11, count: 21 }],
  ['Каждый день до 05 июня 2026', { freq: 'DAILY', interval: 0, until: '2026-06-05T12:00:00' }],
  ['По пятницам', weekly([])],
  ['Со вторника по четверг', weekly(['TH', 'TU', 'WE'])],
  ['Со среды по воскресенье', weekly(['WE', 'TH', 'FR', 'SA', 'SU'])],
  ['По пятницам и понедельникам', weekly(['FR', 'MO'])],
  ['Каждую вторую неделю по понедельникам, средам и воскресеньям', weekly(['SU', 'MO', 'WE'], 2)],
  ['Каждый день каждую третью неделю', weekly(WEEKDAYS, 3)],
  ['Каждое 5, 1 и 20 число', { freq: 'MONTHLY', monthdays: [5, 1, 20] }],
  ['Каждое 5 число каждого третьего месяца', { freq: 'MONTHLY', interval: 3, monthdays: [5] }],
  ['Каждый день каждого второго месяца', { freq: 'MONTHLY', interval: 2, monthdays: [...MONTH_DAY_NUMBERS] }],
  ['Каждое 20 число каждого 12 месяца', { freq: 'MONTHLY', interval: 12 }],
  ['Последняя пятница каждого второго месяца', monthly('FR', -1, 2)],
  ['Первое воскресенье месяца', monthly('SU', null)],
  ['Последняя среда месяца', monthly('WE', 5)],
  ['Второй с конца вторник месяца', monthly('TU', -2)],
  ['Каждое последнее число', { freq: 'MONTHLY', monthdays: [-1] }],
  [
    'Вторая среда месяца, на день позже, 3 раза',
    { ...monthly('TH', 0), monthdays: [9, 10, 11, 12, 13, 14, 15], count: 3 },
  ],
  ['Каждое 31 число, на день позже', { freq: 'MONTHLY', monthdays: [1], months: [1, 2, 4, 6, 8, 9, 11] }],
  ['Каждый второй год каждое 20 марта', { freq: 'YEARLY', interval: 2 }],
])('%s', (phrase, fields) => {
  // As the cache hands it out.
  Object.freeze(fields.weekdays);
  // With `weekdays` frozen, sorting them in place would throw and fail the case. Rules without
  // weekdays pass through `Object.freeze` untouched.
  expect(recurrenceToText(withRecurrenceDefaults(fields), friday)).toBe(phrase);
});

it('names the last day by the clock of the account', async () => {
  // Both modules come from one load, so that the zone set through one is the zone the other reads;
  // the statically imported copies could hold another state.
  const texts = await loadWithFlags({ 'use-user-timezone-for-event-dates': true }, async () => ({
    ...(await import('./recurrence-to-text')),
    ...(await import('@/config/user-time')),
  }));
  // Noon UTC falls on different dates at the two ends of the world. The sign in "Etc/GMT+12" is
  // inverted: it is twelve hours behind UTC, where the clock shows 00:00 on 5 June. Kiritimati is
  // fourteen hours ahead, at 02:00 on 6 June.
  const rule = withRecurrenceDefaults({ freq: 'DAILY', until: '2026-06-05T12:00:00Z' });
  const read = (timezone: string) => {
    texts.setUserTimezone(timezone);
    return texts.recurrenceToText(rule, friday);
  };
  expect(read('Etc/GMT+12')).toBe('Каждый день до 05 июня 2026');
  expect(read('Pacific/Kiritimati')).toBe('Каждый день до 06 июня 2026');
  vi.unstubAllGlobals();
});

it.each([
  [18, 3],
  [24, 4],
  [25, -1],
])('%i March is occurrence %i of its weekday', (day, occurrence) => {
  // The 18th lies in the third week of days, 15 to 21. The 24th is a fourth occurrence with a
  // fifth to follow on the 31st, but 25 + 7 = 32 is past the end of March, so the 25th is the last
  // and gives -1 instead of 4.
  expect(getWeekdayOccurrence(new Date(2026, 2, day))).toBe(occurrence);
});

it('offers presets that fit the start', () => {
  const getLabels = (start: Date) => getRecurrencePresetOptions(start).map(({ label }) => label);
  expect(getLabels(friday)).toEqual([
    'Не повторять',
    'Каждый день',
    'С понедельника по пятницу',
    'По пятницам',
    'Каждое 20 число',
    'Третья пятница месяца',
    'Каждое 20 марта',
  ]);
  // The 28th is a Saturday, so the preset of working days gives way to the weekend. Two days are
  // too few for a range and are joined by "и".
  expect(getLabels(new Date(2026, 2, 28))).toContain('По субботам и воскресеньям');
});

it('finds a rule among the presets by how it reads, and else adds it, also while another is chosen', () => {
  // All seven days weekly read like the daily preset, so the list is there even with the custom
  // option hidden.
  const everyDay = getRecurrenceSelectOptions(withRecurrenceDefaults(weekly(WEEKDAYS)), friday, true);
  expect(everyDay.activeOption.testId).toBe('recurrence-everyday');
  expect(everyDay.options).toHaveLength(7);

  const rule = withRecurrenceDefaults({ freq: 'MONTHLY', monthdays: [1, 15] });
  const custom = { value: rule, label: 'Каждое 1 и 15 число' };
  // The first seven options are the presets; what is left must be the custom rule alone, without a
  // `testId`.
  expect(getRecurrenceSelectOptions(rule, friday).options?.slice(7)).toEqual([custom]);
  expect(getRecurrenceSelectOptions(rule, friday, true)).toEqual({ options: null, activeOption: custom });
  // The rule from the opening stays on offer as the eighth option after "never" has been chosen.
  expect(getRecurrenceSelectOptions(withRecurrenceDefaults(), friday, false, rule)).toMatchObject({
    options: { 7: custom, length: 8 },
    activeOption: { testId: 'recurrence-never' },
  });
});
