/** Enough words to wrap on any phone. */
export const long =
  'Мы пересмотрели расписание на весну и добавили вечерние занятия, чтобы успевали и те, кто работает до шести. Запись открыта до конца месяца, а место можно передать другу.';
export const short = 'Подробности пришлём накануне, менять ничего не нужно.';

export const repeat = (count: number, draw: (index: number) => string) =>
  Array.from({ length: count }, (_, index) => draw(index)).join('');

/** Rows of a table, the first of them its head. */
export function renderRows(rows: readonly (readonly string[])[], attributes = ''): string {
  return rows
    .map((cells, row) => {
      const tag = row ? 'td' : 'th';
      return `<tr>${cells.map((cell) => `<${tag} ${attributes}>${cell}</${tag}>`).join('')}</tr>`;
    })
    .join('');
}

/** A picture that comes with the letter, 600 pixels wide. */
export const picture = '/cgi-bin/letterpart?name=hills';

/** What newsletters draw lines and gaps with. */
export const dot =
  "data:image/svg+xml,<svg xmlns='http://www.w3.org/2000/svg' width='1' height='1'><path d='M0 0h1v1H0z' fill='%2399a'/></svg>";
