/*
 * Pins down which addresses are read from typed or pasted text, and that hostile lengths do not
 * slow the reading. The first table pairs a text with the exact list expected, in order and with
 * repeats; an empty list means that nothing in the text may be taken for an address.
 */
import { expect, it } from 'vitest';
import { splitAddressList } from './split-address-list';

it.each([
  ['a@x.ru b@x.ru,c@x.ru;d@x.ru\ne@x.ru', ['a@x.ru', 'b@x.ru', 'c@x.ru', 'd@x.ru', 'e@x.ru']],
  ['"Белов, Олег" <oleg@x.ru>; Анна Орлова <anna@x.ru>', ['oleg@x.ru', 'anna@x.ru']],
  ['"Олег"<oleg@x.ru>', ['oleg@x.ru']],
  ['Олег Белов oleg@x.ru завтра, и всё', ['oleg@x.ru']],
  [`<a@x.ru>, (b@x.ru), 'c@x.ru', "d@x.ru", ("e@x.ru")`, ['a@x.ru', 'b@x.ru', 'c@x.ru', 'd@x.ru', 'e@x.ru']],
  ['"Олег <oleg@x.ru>, anna@x.ru', ['oleg@x.ru', 'anna@x.ru']],
  ['a@x.ru,,b@x.ru, a@x.ru', ['a@x.ru', 'b@x.ru', 'a@x.ru']],
  ['иван@ПОЧТА.рф a@x.r', ['иван@ПОЧТА.рф', 'a@x.r']],
  ['_ivan@x.ru -ivan@x.ru', ['_ivan@x.ru', '-ivan@x.ru']],
  ['Олег (oleg@x.ru), Анна Орлова (anna@x.ru).', ['oleg@x.ru', 'anna@x.ru']],
  ['Пишите на ivan@x.ru.', ['ivan@x.ru']],
  ['•a@x.ru, [b@x.ru] «c@x.ru»: d@x.ru!', ['a@x.ru', 'b@x.ru', 'c@x.ru', 'd@x.ru']],
  // As chats mark code and bold letters.
  ['`a@x.ru` *b@x.ru*, {c@x.ru} _d@x.ru_', ['a@x.ru', 'b@x.ru', 'c@x.ru', 'd@x.ru']],
  ['mailto:ivan@x.ru, ivan@localhost, Белов', []],
  ['"old@x.ru" <new@x.ru>, "Анна anna@old.ru" <anna@x.ru>', ['new@x.ru', 'anna@x.ru']],
  [
    `o'brien@x.ru, Шон О'Брайен <o'brien@x.ru>, 'o'neil@x.ru'`,
    ["o'brien@x.ru", "o'brien@x.ru", "o'neil@x.ru"],
  ],
  // Mail programs put marks that nobody sees around an address.
  ['\u200eivan@x.ru\u200e; \u202aoleg@x.ru\u202c', ['ivan@x.ru', 'oleg@x.ru']],
  ['Олег Белов <oleg@x.ru<mailto:oleg@x.ru>>; anna@x.ru<mailto:anna@x.ru>', ['oleg@x.ru', 'anna@x.ru']],
  // A name glued to an address, and a Cyrillic letter at its start.
  ['Аннаanna@x.ru, \u0430nna@x.ru, отдел.it@почта.рф', ['отдел.it@почта.рф']],
  // A part of an address is somebody else's address.
  [`o''brien@x.ru, ivan@my.co-op`, []],
])('%s', (text, addresses) => {
  expect(splitAddressList(text)).toEqual(addresses);
});

// Each piece resembles the beginning, the end or the wrapping of an address, so a long run of it
// gives the patterns many places to start and fail.
it.each(['a', 'a ', 'a@', '.', '"', '<a@a.', 'a@a.a) ', '&lt;', "a'"])(
  'does not stall on "%s" over and over',
  (piece) => {
    const filler = piece.repeat(100_000 / piece.length);
    // The run stands once after an @ and once before one. The plain address at the end must still
    // be found.
    expect(splitAddressList(`@${filler}, ${filler}@ , ivan@x.ru`)).toContain('ivan@x.ru');
  },
);
