/*
 * Reads stored answer dates and tells whether the pause after the latest relevant answer is over.
 */
import { isNumber, isPlainObject, isString } from '@/foundation/guards';
import { safeJsonParse } from '@/foundation/plain-data';
import type { QuarantineProps } from './quarantine-props';
import { isDateOlderThan } from './utc-days';

/** Epoch milliseconds of the user's last answer, by survey id. */
export type LastAnswers = Readonly<Record<string, number>>;

function isLastAnswers(value: unknown): value is LastAnswers {
  // One value that is not a number discards the whole table, while an empty object is accepted.
  return isPlainObject(value) && Object.values(value).every(isNumber);
}

/** The stored entry is itself a JSON text. */
export function parseLastAnswers(stored: unknown): LastAnswers | undefined {
  const table = isString(stored) ? safeJsonParse(stored, undefined) : undefined;
  return isLastAnswers(table) ? table : undefined;
}

export function isAnswerPauseOver(
  answers: LastAnswers,
  { quarantineIdsWithCurrent, repeatAfter }: QuarantineProps,
  now: number,
): boolean {
  // A survey without an answer counts as 0. With `repeatAfter` 1, an answer at 10:00 on day 5
  // blocks through day 6 and is old enough from the start of day 7.
  const last = Math.max(0, ...quarantineIdsWithCurrent.map((id) => answers[id] ?? 0));
  return isDateOlderThan(last, repeatAfter, now);
}
