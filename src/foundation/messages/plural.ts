/** The three Russian forms, as after 1, 2 and 5: "день", "дня", "дней". */
export type PluralForms<T> = readonly [one: T, few: T, many: T];

/** The word, or the message, that goes with a whole number. */
export function pluralize<T>(count: number, one: T, few: T, many: T): T {
  const lastTwo = Math.abs(count) % 100;
  if (lastTwo >= 11 && lastTwo <= 14) return many;
  const last = lastTwo % 10;
  if (last === 1) return one;
  return last >= 2 && last <= 4 ? few : many;
}
