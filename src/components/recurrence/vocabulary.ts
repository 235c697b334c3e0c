/*
 * Holds the Russian word forms for recurrence phrases and two functions that word numbers. The
 * tables are plain lookups by weekday, by offset or by interval, and the gender of a weekday
 * selects the ordinal that agrees with it. `getIntervalWord` reads its own table and falls back to
 * digits, while `formatOrdinalNumber` goes through the plural category of `LOCALE` to a localized
 * suffix.
 */
import type { WeekDayName } from '@/config';
import { formatMessage, LOCALE } from '@/foundation/messages';
import { messages } from './messages';

/** Masculine, feminine, neuter. */
export type Gender = 'm' | 'f' | 's';

export interface WeekdayWordForms {
  /** "вторник" */
  nominativeSingle: string;
  /** "по пятницу" */
  accusativeSingle: string;
  /** "по пятницам" */
  dativeMultiple: string;
  /** "с понедельника" */
  genitiveSingle: string;
}

// @__NO_SIDE_EFFECTS__
function toWordForms(
  nominative: string,
  accusative: string,
  dative: string,
  genitive: string,
): WeekdayWordForms {
  return {
    nominativeSingle: nominative,
    accusativeSingle: accusative,
    dativeMultiple: dative,
    genitiveSingle: genitive,
  };
}

/**
 * The arguments run nominative, accusative, dative, genitive. All are strings, so a swapped pair
 * still compiles. The accusative differs from the nominative only for the feminine days: "среда"
 * becomes "среду", "вторник" stays.
 */
export const WEEKDAY_WORD_FORMS: Readonly<Record<WeekDayName, WeekdayWordForms>> = {
  MO: toWordForms('понедельник', 'понедельник', 'понедельникам', 'понедельника'),
  TU: toWordForms('вторник', 'вторник', 'вторникам', 'вторника'),
  WE: toWordForms('среда', 'среду', 'средам', 'среды'),
  TH: toWordForms('четверг', 'четверг', 'четвергам', 'четверга'),
  FR: toWordForms('пятница', 'пятницу', 'пятницам', 'пятницы'),
  SA: toWordForms('суббота', 'субботу', 'субботам', 'субботы'),
  SU: toWordForms('воскресенье', 'воскресенье', 'воскресеньям', 'воскресенья'),
};

/**
 * The second key into `ORDINAL_WORDS`: offset 2 on `WE` reads `f` and gives "вторая", offset -1 on
 * `SU` reads `s` and gives "последнее".
 */
export const WEEKDAY_GENDER: Readonly<Record<WeekDayName, Gender>> = {
  MO: 'm',
  TU: 'm',
  WE: 'f',
  TH: 'm',
  FR: 'f',
  SA: 'f',
  SU: 's',
};

/** Which weekday of the month, by the offset of a rule. */
export const ORDINAL_WORDS: Readonly<Record<number, Readonly<Record<Gender, string>>>> = {
  1: { m: 'первый', f: 'первая', s: 'первое' },
  2: { m: 'второй', f: 'вторая', s: 'второе' },
  3: { m: 'третий', f: 'третья', s: 'третье' },
  4: { m: 'четвертый', f: 'четвертая', s: 'четвертое' },
  5: { m: 'пятый', f: 'пятая', s: 'пятое' },
  [-1]: { m: 'последний', f: 'последняя', s: 'последнее' },
};

/** "каждого второго месяца" */
export const MONTH_INTERVAL_WORDS: Readonly<Record<number, string>> = {
  2: 'второго',
  3: 'третьего',
  4: 'четвертого',
  5: 'пятого',
  6: 'шестого',
  7: 'седьмого',
  8: 'восьмого',
  9: 'девятого',
  10: 'десятого',
};

/**
 * The index starts at 0, so adding 1 gives 1 to 31, whatever the length of a given month.
 */
export const MONTH_DAY_NUMBERS: readonly number[] = Array.from({ length: 31 }, (_, index) => index + 1);

/** "каждый второй день", "каждую вторую неделю" */
const INTERVAL_WORDS: Readonly<Record<'m' | 'f', Readonly<Record<number, string>>>> = {
  m: {
    1: 'первый',
    2: 'второй',
    3: 'третий',
    4: 'четвертый',
    5: 'пятый',
    6: 'шестой',
    7: 'седьмой',
    8: 'восьмой',
    9: 'девятый',
    10: 'десятый',
  },
  f: {
    1: 'первую',
    2: 'вторую',
    3: 'третью',
    4: 'четвертую',
    5: 'пятую',
    6: 'шестую',
    7: 'седьмую',
    8: 'восьмую',
    9: 'девятую',
    10: 'десятую',
  },
};

/** In digits from eleven on. */
export function getIntervalWord(interval: number, gender: 'm' | 'f' = 'm'): string {
  // The record type hides that a key can be missing. 2 with `f` gives "вторую", 11 finds nothing
  // and gives "11".
  return INTERVAL_WORDS[gender][interval] ?? String(interval);
}

/**
 * Partial on purpose of the lookup below: a category without an entry here takes `suffixOther`.
 */
const SUFFIXES: Partial<Record<Intl.LDMLPluralRule, typeof messages.suffixOther>> = {
  one: messages.suffixOne,
  two: messages.suffixTwo,
  few: messages.suffixFew,
};

/** A day of the month in a phrase. The Russian wording leaves the suffix out. */
export function formatOrdinalNumber(number: number): string {
  try {
    // Under English rules 22 selects `two`, but 12 selects `other`, so the last digit alone would
    // not do.
    const category = new Intl.PluralRules(LOCALE, { type: 'ordinal' }).select(number);
    const suffix = formatMessage(SUFFIXES[category] ?? messages.suffixOther);
    return formatMessage(messages.numberWithSuffix, { number, suffix });
  } catch {
    // A failure in the plural rules or in the formatting costs only the suffix; the phrase still
    // gets its number.
    return String(number);
  }
}
