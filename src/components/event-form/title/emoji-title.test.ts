/*
 * Checks how a title is split into its leading emoji and the rest, and how a symbol is spelled for
 * the statistics.
 */
import { expect, it } from 'vitest';
import { EMOJI_LIST } from './emoji-list';
import { parseEmojiTitle, toEmojiCode } from './emoji-title';

it.each([
  ['🔴 Срочно', '🔴 ', 'Срочно'],
  ['🔴Срочно', '🔴 ', 'Срочно'],
  ['  🔴  Срочно', '🔴 ', ' Срочно'],
  ['🔴🔵', '🔴 ', '🔵'],
  ['👩🏽‍💻 Код', '👩🏽‍💻 ', 'Код'],
  ['🇷🇸 Белград', '🇷🇸 ', 'Белград'],
  ['1️⃣ Раз', '1️⃣ ', 'Раз'],
  ['® Знак', '® ', 'Знак'],
  ['1:1 с Анной', null, '1:1 с Анной'],
  ['Обед 🍕', null, 'Обед 🍕'],
])('%j', (value, emoji, title) => {
  expect(parseEmojiTitle(value)).toEqual({ emoji, title });
});

it('reads every symbol of the picker back whole', () => {
  expect(EMOJI_LIST.filter(({ symbol }) => parseEmojiTitle(`${symbol}Обед`).title !== 'Обед')).toEqual([]);
});

it('names a symbol for the statistics', () => {
  // The variation selector U+FE0F is not itself an emoji character to Unicode, so it stays
  // unreplaced behind the code.
  expect(['🔴', '\u2708\uFE0F'].map(toEmojiCode)).toEqual(['U-1f534', 'U-2708\uFE0F']);
});
