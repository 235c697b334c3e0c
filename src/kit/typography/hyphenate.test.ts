/*
 * Checks where Russian words get soft hyphens and which stay whole.
 */
import { expect, it } from 'vitest';
import { hyphenate } from './hyphenate';

// Ten letters at 7.2 px make 72, under 80: whole. Fourteen make 100.8, over 98: broken.
it.each([
  ['Созвон с подрядчиком', 50, 'Созвон с под-ряд-чи-ком'],
  ['Планёрка, интервью', 50, 'Пла-нёр-ка, ин-тервью'],
  ['Кинопремьеры', 50, 'Ки-но-премье-ры'],
  ['Обсуждение', 80, 'Обсуждение'],
  ['Обед с преподавателем', 98, 'Обед с пре-по-да-ва-те-лем'],
  ['Ода, Design review', 10, 'Ода, Design review'],
])('"%s" on lines of %i px', (text, linePx, expected) => {
  expect(hyphenate(text, linePx).replaceAll('\u00AD', '-')).toBe(expected);
});
