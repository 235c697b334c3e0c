/*
 * Puts a recurrence rule into one Russian phrase: a part for the frequency, then one for the end.
 * `describeFrequency` picks a describer by `freq`, and each of these returns a fragment that may
 * have loose spaces at its edges, tidied once at the top. What the rule leaves open is read from
 * `start`: the weekday, the day of the month or, for a yearly rule, the date.
 */
import { format } from 'date-fns';
import { ru } from 'date-fns/locale/ru';
import { uniq, uniqBy } from 'es-toolkit';
import { RecurrenceFreq, WeekDayName } from '@/config';
import { findChosenRule, WEEKDAYS } from '@/foundation/dates';
import { formatMessage, pluralize } from '@/foundation/messages';
import { capitalize, joinNames } from '@/foundation/text';
import { toZonedDate } from '@/ui/view-state';
import type { FormRecurrence } from './form-recurrence';
import { messages } from './messages';
import {
  formatOrdinalNumber,
  type Gender,
  getIntervalWord,
  MONTH_DAY_NUMBERS,
  MONTH_INTERVAL_WORDS,
  ORDINAL_WORDS,
  WEEKDAY_GENDER,
  WEEKDAY_WORD_FORMS,
} from './vocabulary';
import { getWeekdayOfDate, LAST_OCCURRENCE, sortWeekdayEntries, toWeekdayEntries } from './weekdays';

/**
 * Two neighbouring days are listed by name; from three on they can read as a range.
 */
const SHORTEST_RUN = 3;
/** Not every month has a fifth Monday. */
const FIFTH_OCCURRENCE = 5;

/** "Каждую вторую неделю по понедельникам и средам, 5 раз" */
export function recurrenceToText(rule: FormRecurrence, start: Date): string {
  // Trimming has to come before `capitalize`: a weekly range with interval 1 begins with a space,
  // which would stand where the first letter should be. The end is added after that, as it brings
  // its own comma or space.
  return capitalize(describeFrequency(rule, start).trim() + describeEnd(rule));
}

function describeFrequency(rule: FormRecurrence, start: Date): string {
  // Both null and 0 count as 1.
  const interval = rule.interval || 1;
  switch (rule.freq) {
    case RecurrenceFreq.DAILY:
      if (interval === 1) return formatMessage(messages.everyDay);
      return formatMessage(messages.everyDayInterval, { interval: getIntervalWord(interval) });
    case RecurrenceFreq.WEEKLY:
      return describeWeekly(rule, interval, start);
    case RecurrenceFreq.MONTHLY:
      return describeMonthly(rule, interval, start);
    case RecurrenceFreq.YEARLY:
      return describeYearly(interval, start);
    default:
      return formatMessage(messages.notRepeat);
  }
}

/**
 * When both limits are set, only `count` is told.
 */
function describeEnd({ count, until }: FormRecurrence): string {
  if (count) {
    const many = formatMessage(messages.time0, { count });
    // Russian has one form for 1, 21 and for 5, 11, and another for 2 to 4, so `many` is passed
    // twice: "21 раз", "5 раз", but "3 раза".
    return `, ${pluralize(count, many, formatMessage(messages.time1, { count }), many)}`;
  }
  if (!until) return '';
  // The instant is moved to the right zone first, since `format` reads the date by local clock
  // fields.
  return ` ${formatMessage(messages.until)} ${format(toZonedDate(until), 'dd MMMM uuuu', { locale: ru })}`;
}

function describeWeekly({ weekdays }: FormRecurrence, interval: number, start: Date): string {
  // The week is feminine in Russian, hence 'f': "каждую вторую неделю".
  const subject =
    interval === 1
      ? ''
      : formatMessage(messages.everyWeekInterval, { interval: getIntervalWord(interval, 'f') });
  // Other programs may name a day any number of times.
  const given = weekdays?.length
    ? uniqBy(weekdays, ({ day }) => day)
    : toWeekdayEntries([getWeekdayOfDate(start)]);
  // Duplicates are gone by now, so seven entries are the whole week. The interval follows here:
  // "Каждый день каждую третью неделю".
  if (given.length === WEEKDAYS.length) return `${formatMessage(messages.everyDay)} ${subject}`;

  // A copy: the rule may be a frozen record of the cache.
  const days = (given.length < SHORTEST_RUN ? given : sortWeekdayEntries([...given])).map(({ day }) => day);
  // Fewer than three days keep the order of the rule, as in "По пятницам и понедельникам". TH, TU,
  // WE have been sorted into TU, WE, TH and become a range.
  const run = describeRun(days);
  if (run) return `${subject} ${run}`;
  const object = joinNames(days.map((day) => WEEKDAY_WORD_FORMS[day].dativeMultiple));
  return formatMessage(messages.on, { subject, object });
}

/** "со вторника по четверг"; nothing for days with a gap between them. */
function describeRun(days: readonly WeekDayName[]): string | null {
  const first = days[0];
  const last = days[days.length - 1];
  if (!first || !last || days.length < SHORTEST_RUN) return null;
  // Holds only for distinct days in week order, which the caller provides. TU to TH spans 3 - 1 =
  // 2, one less than three days, so there is no gap. MO, WE, SU spans 6 and is listed by name. A
  // range does not run over the end of the week: SA, SU, MO is sorted to MO, SA, SU and has a gap.
  if (WEEKDAYS.indexOf(last) - WEEKDAYS.indexOf(first) !== days.length - 1) return null;

  // Before "вторника" and "среды" the preposition is "со", before the other days "с".
  const preposition = first === WeekDayName.TU || first === WeekDayName.WE ? messages.from0 : messages.from1;
  const from = WEEKDAY_WORD_FORMS[first].genitiveSingle;
  const to = WEEKDAY_WORD_FORMS[last].accusativeSingle;
  return `${formatMessage(preposition)} ${formatMessage(messages.to, { from, to })}`;
}

function describeMonthly(rule: FormRecurrence, interval: number, start: Date): string {
  // Has to come first: a rule for the day after the second Wednesday is stored as a Thursday
  // within the days 9 to 15, and the code below would list those seven numbers. The chosen rule is
  // described by the same method, and the sign of `days` adds "later" or "earlier".
  const found = findChosenRule(rule);
  if (found) {
    const text = describeMonthly(found.chosen, interval, start);
    if (found.days === 0) return text;
    return `${text}, ${formatMessage(found.days > 0 ? messages.dayLater : messages.dayEarlier)}`;
  }
  const { monthdays, weekdays } = rule;
  const months =
    interval === 1
      ? ''
      : formatMessage(messages.everyMonthInterval, { interval: MONTH_INTERVAL_WORDS[interval] ?? interval });
  // Days of the month win over weekdays. Repeats are dropped, so [5, 5] reads as a single day, and
  // the cut keeps a longer list at the length that means every day.
  if (monthdays?.length) {
    return describeMonthDays(uniq(monthdays).slice(0, MONTH_DAY_NUMBERS.length), months);
  }
  const weekday = weekdays?.[0];
  if (!weekday) return describeMonthDays([start.getDate()], months);
  const name = WEEKDAY_WORD_FORMS[weekday.day].nominativeSingle;
  // An offset of null or 0 reads as the first. With an interval above 1 the phrase about months
  // replaces the plain "месяца".
  return `${describeOccurrence(weekday.offset || 1, WEEKDAY_GENDER[weekday.day])} ${name} ${months || formatMessage(messages.month)}`;
}

function describeMonthDays(days: readonly number[], interval: string): string {
  if (days.length === MONTH_DAY_NUMBERS.length)
    return formatMessage(messages.everyDayInterval2, { interval });
  // Negative days count from the end of the month and take the neuter form, to agree with "число":
  // -1 gives "последнее".
  const text = joinNames(
    days.map((day) => (day < 0 ? describeOccurrence(day, 's') : formatOrdinalNumber(day))),
  );
  if (days.length === 1 && !interval)
    return formatMessage(messages.everyMonthDayInterval, { monthday: text });
  return formatMessage(messages.everyMonthDaysInterval, { monthdays: text, interval });
}

function describeOccurrence(offset: number, gender: Gender): string {
  // Offsets of 5 and more turn into the last one, and negative ones pass unchanged. For -2 there
  // is no word of its own, so the one for 2 is used with "с конца": "Второй с конца вторник". A
  // number without any word is shown in digits.
  const position = offset < FIFTH_OCCURRENCE ? offset : LAST_OCCURRENCE;
  // Other calendars also count from the end of the month.
  return (
    ORDINAL_WORDS[position]?.[gender] ??
    formatMessage(messages.fromEnd, { ordinal: ORDINAL_WORDS[-position]?.[gender] ?? -position })
  );
}

/**
 * The interval phrase brings its own trailing space, so with interval 1 nothing is left before
 * "Каждое 20 марта". In the Russian locale 'MMMM' gives the month in the genitive, as a date needs
 * it.
 */
function describeYearly(interval: number, start: Date): string {
  return formatMessage(messages.recurrenceYearlyText, {
    interval:
      interval === 1
        ? ''
        : `${formatMessage(messages.everyYearInterval, { interval: getIntervalWord(interval) })} `,
    day: formatOrdinalNumber(start.getDate()),
    month: format(start, 'MMMM', { locale: ru }),
  });
}
