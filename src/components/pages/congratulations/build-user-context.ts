const WISHES_SEPARATOR = '. Пожелай: ';
const DEFAULT_USER_CONTEXT = 'Желаю всего самого наилучшего!';

/** What the text generator is told to write about. It knows the chips by their keys. */
export function buildUserContext(wishText: string | undefined, selectedChips: readonly string[]): string {
  const wishes = selectedChips.length > 0 && `${selectedChips.join(', ')}.`;
  return [wishText, wishes].filter(Boolean).join(WISHES_SEPARATOR) || DEFAULT_USER_CONTEXT;
}
