const SOFT_HYPHEN = '\u00AD';
/** On a card of the week, on average. */
const LETTER_PX = 7.2;
const LONG_WORDS = /[а-яё]{5,}/gi;
/** Before a consonant with its vowel, or two that are said together, and never after a first letter. */
const BREAKS = /(?<=[а-яё]{2})(?=(?:[гкпф][лр]|(?<![гкпф])[лр]|[бвгджзкмнпстфхцчшщ])[аеёиоуыэюя])/gi;

/** Tells where the words that are too long for a line may break: few web views know that of Russian ones. */
export function hyphenate(text: string, linePx: number): string {
  return text.replace(LONG_WORDS, (word) =>
    word.length * LETTER_PX > linePx ? word.replace(BREAKS, SOFT_HYPHEN) : word,
  );
}
