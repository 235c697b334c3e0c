/*
 * Turns a reminder's interval in seconds into a Russian phrase or into one amount with its unit.
 * The phrase takes the largest unit that fits and then the same for what is left, while the amount
 * needs a unit that divides the interval evenly. Both fall back to minutes and drop odd seconds.
 */
import {
  SECONDS_IN_DAY,
  SECONDS_IN_HOUR,
  SECONDS_IN_MINUTE,
  SECONDS_IN_WEEK,
  TimeUnit,
} from '@/foundation/dates';
import { formatMessage, type Message, pluralize } from '@/foundation/messages';
import { messages } from '../messages';

export const SECONDS_BY_UNIT: Readonly<Record<TimeUnit, number>> = {
  MINS: SECONDS_IN_MINUTE,
  HOURS: SECONDS_IN_HOUR,
  DAYS: SECONDS_IN_DAY,
  WEEKS: SECONDS_IN_WEEK,
};

/**
 * The forms stand in the order in which pluralize takes them: one, few, many.
 */
const NOUNS: Readonly<Record<TimeUnit, readonly [Message, Message, Message]>> = {
  MINS: [messages.minutes, messages.minutes, messages.minutes],
  HOURS: [messages.hourOne, messages.hourFew, messages.hourMany],
  DAYS: [messages.dayOne, messages.dayFew, messages.dayMany],
  WEEKS: [messages.weekOne, messages.weekFew, messages.weekMany],
};

/**
 * From the largest down, since both searches take the first unit that fits.
 */
const ABOVE_MINUTES = [TimeUnit.WEEKS, TimeUnit.DAYS, TimeUnit.HOURS];

export function getUnitNoun(amount: number, unit: TimeUnit): string {
  return formatMessage(pluralize(amount, ...NOUNS[unit]));
}

function splitReminderInterval(seconds: number, unit: TimeUnit) {
  const time = Math.floor(seconds / SECONDS_BY_UNIT[unit]);
  // Seconds below a minute have no unit of their own, so they are dropped: 90 gives 1 minute and
  // no rest.
  const rest = unit === TimeUnit.MINUTES ? 0 : seconds % SECONDS_BY_UNIT[unit];
  return { time, noun: getUnitNoun(time, unit), rest };
}

function splitByLargestUnit(seconds: number) {
  const unit = ABOVE_MINUTES.find((candidate) => seconds >= SECONDS_BY_UNIT[candidate]);
  return splitReminderInterval(seconds, unit ?? TimeUnit.MINUTES);
}

/** "за 15 мин.", "за 1 день 3 часа" */
export function formatReminderInterval(seconds: number): string {
  if (seconds === 0) return formatMessage(messages.remindAtStart);
  const { time, noun, rest } = splitByLargestUnit(seconds);
  const text = formatMessage(messages.remindBefore, { time, noun });
  // Two parts at most: a week, a day and three hours reads as a week and a day.
  const leftOver = splitByLargestUnit(rest);
  return leftOver.time > 0 ? `${text} ${leftOver.time} ${leftOver.noun}` : text;
}

/** The interval in the largest unit that holds it without a rest. */
export function toAmountAndUnit(seconds: number): { amount: number; unit: TimeUnit } {
  // Zero is divisible by every unit and would come out as 0 weeks, so it is kept for minutes.
  const whole = ABOVE_MINUTES.find((unit) => seconds > 0 && seconds % SECONDS_BY_UNIT[unit] === 0);
  const unit = whole ?? TimeUnit.MINUTES;
  return { amount: Math.floor(seconds / SECONDS_BY_UNIT[unit]), unit };
}
