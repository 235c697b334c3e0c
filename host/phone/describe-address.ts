/**
 * Turns an address meant for another app into a short Russian label, by its scheme and path.
 */
const knownScreens: [RegExp, string][] = [
  [/^portal:\/\/MailApp\/openMessage/i, 'Письмо'],
  [/^portal:\/\/MailApp\/openAttach/i, 'Вложение из письма'],
  [/^portal:\/\/Calendar\/create_widget/i, 'Виджет календаря'],
  [/^portal:\/\/Notes\//i, 'Заметки'],
  [/^geo:/i, 'Карта'],
  [/^mailto:/i, 'Новое письмо'],
  [/^tel:/i, 'Звонок'],
  [/^https?:/i, 'Браузер'],
];

/** What another app would open there. */
export function describeAddress(address: string): string {
  // The first match wins; an address that fits no pattern gets the general label.
  return knownScreens.find(([pattern]) => pattern.test(address))?.[1] ?? 'Другое приложение';
}
