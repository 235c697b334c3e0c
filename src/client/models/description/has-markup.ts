/** A closing tag or a line break; "Иван <ivan@example.ru>" has neither. */
export function hasMarkup(text: string): boolean {
  return /<\/[a-z][a-z\d]*>|<br\s*\/?>/i.test(text);
}
