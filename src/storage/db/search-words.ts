// Words so common that they would match nearly every event.
const STOP_WORDS = new Set(
  `
  а б в г д е ё ж з и й к л м н о п р с т у ф х ц ч ш щ ъ ы ь э ю я во без до из ко от по со за над
  под об обо при про на ради меж или либо но зато если что как хотя не ни ли же бы ведь вон даже ты он
  она оно мы вы они меня его её нас вас их мне ему ей нам вам им мой твой наш ваш свой своё свои кто
  чей этот тот сей оный весь вся все сам да нет тут там
`
    .trim()
    .split(/\s+/),
);

/** The words of a search text that say something; none at all when it holds only common ones. */
export function getSearchWords(text: string): string[] {
  return text.split(/\s+/).filter((word) => word !== '' && !STOP_WORDS.has(word));
}
