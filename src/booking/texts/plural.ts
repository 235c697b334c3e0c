/*
 * Chooses a Russian plural form by the last digits of a count, from three dictionary keys that
 * share a stem.
 */
import type { BookingI18n, BookingTextKey } from '../dictionary';

type StemOf<Key> = Key extends `${infer Stem}0` ? Stem : never;

function pickPluralForm<T>(count: number, many: T, one: T, few: T): T {
  const lastTwo = count % 100;
  const last = count % 10;
  // Must come first: 11 ends in 1 and 12 in 2, yet both take many, while 21 takes one and 22 few.
  if (lastTwo >= 11 && lastTwo <= 19) return many;
  if (last === 1) return one;
  return last >= 2 && last <= 4 ? few : many;
}

/** The form of a counted word of the dictionary. */
export function getCountedWord(count: number, stem: StemOf<BookingTextKey>, i18n: BookingI18n): string {
  return i18n(pickPluralForm<BookingTextKey>(count, `${stem}0`, `${stem}1`, `${stem}3`)) ?? '';
}
