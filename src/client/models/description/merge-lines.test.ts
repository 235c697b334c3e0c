/*
 * Checks how two edits of one description, both made from the same earlier text, are joined into
 * one. The first table works on plain lines, the second compares only the words left of formatted
 * text, and the third compares exact markup. A row holds a name, the earlier text, the two edits
 * and the result. Small builders between the tables make the paragraphs and nested lists, so that
 * rows show structure rather than tags.
 */
import { expect, it } from 'vitest';
import { mergeLines } from './merge-lines';

/**
 * It has no line end of its own: `${LIST}\nсыр` adds a third line, while `${LIST} 2` changes the
 * second.
 */
const LIST = 'молоко\nхлеб';

// When both write at one spot, theirs stands first, so "сыр" comes before "яйца". Above a line
// that they have rewritten, mine goes first: "сыр" stays over "хлеб 2". Lines that the other text
// already holds in the same order are not added twice.
it.each([
  ['both add to a list', LIST, `${LIST}\nяйца`, `${LIST}\nсыр`, `${LIST}\nсыр\nяйца`],
  ['each takes out what they have bought, and adds', LIST, 'хлеб\nяйца', 'молоко\nсыр', 'сыр\nяйца'],
  ['both write the first words', '', 'яйца', 'сыр', 'сыр\nяйца'],
  ['both write the same', LIST, `${LIST}\nсыр`, `${LIST}\nсыр`, `${LIST}\nсыр`],
  ['one line is changed by both', LIST, 'молоко 2\nхлеб', 'молоко 3\nхлеб', 'молоко 3\nмолоко 2\nхлеб'],
  ['one goes on with a line, and the other under it', LIST, `${LIST} 2`, `${LIST}\nсыр`, `${LIST} 2\nсыр`],
  [
    'one goes on with a line, and the other above it',
    LIST,
    'молоко\nсыр\nхлеб',
    `${LIST} 2`,
    'молоко\nсыр\nхлеб 2',
  ],
  ['the other has taken it over already', LIST, 'молоко\nсыр\nхлеб', 'сыр\nяйца', 'сыр\nяйца'],
  ['lines and blank ones stand there twice', 'а\n\nа\n', 'а\n\nа\n\nб', 'в\nа\n\nа\n', 'в\nа\n\nа\n\nб'],
  ['a line is written under a blank one', 'а\n\nб', 'я\n\nа\n\nб', 'а\n\nв\nб', 'я\n\nа\n\nв\nб'],
  [
    'answers repeat',
    'а:\nда\nб:\nда',
    'а:\nнет\nб:\nда',
    'а:\nда\nб:\nда\nв:\nда',
    'а:\nнет\nб:\nда\nв:\nда',
  ],
  ['a text came from another system', 'а\r\nб\r\nв', 'а\nб\nв\nг', 'я\r\nа\r\nб\r\nв', 'я\nа\nб\nв\nг'],
  ['one clears what the other goes on with', LIST, '', `${LIST}\nсыр`, 'сыр'],
])('loses nothing when %s', (_case, before, mine, theirs, merged) => {
  // Without a fourth argument the mode comes from `FORMATTED_EVENT_DESCRIPTION_ENABLED`. These
  // results have no tags, so they hold only while that is off.
  expect(mergeLines(before, mine, theirs)).toBe(merged);
});

const p = (text: string) => `<p>${text}</p>`;
const list = (...items: string[]) => `<ul>${items.map((item) => `<li>${p(item)}</li>`).join('')}</ul>`;
const quote = `<blockquote>${p('а')}</blockquote>`;

// Spelling must not count as a change. `<p>а<br/></p>` is read as one line, because the break ends
// it and the closing tag then finds nothing to add, so it matches `<p>а</p>`.
it.each([
  ['both write on', p('а') + p('б'), p('а') + p('б') + p('в'), p('г') + p('а') + p('б'), 'г а б в'],
  ['both add to a list', list('а'), list('а', 'б'), list('а', 'в'), '- а - в - б'],
  ['both write the first words', '', p('а'), list('б'), '- б а'],
  ['each has spelled all of it anew', '<p>а<br/></p>', '<p>а<br></p><p>б</p>', '<p>а</p><p>в</p>', 'а в б'],
  ['the same save comes back otherwise spelled', '', '<p><b>а</b></p>', '<p><strong>а</strong></p>', 'а'],
  ['there was plain text before', 'а<br/>б', p('а<br>б') + p('в'), 'а<br/>г<br/>б', 'а г б в'],
  [
    'a call stands above',
    `1<br/>2\n${p('а')}`,
    p('1<br>2') + p('а') + p('б'),
    `1<br/>2\n${p('а 2')}`,
    '1 2 а 2 б',
  ],
  ['lines of one paragraph are changed', p('а<br>б'), p('а<br>б 2'), p('а 2<br>б'), 'а 2 б 2'],
  ['a letter is quoted', quote, p('б') + quote, quote + p('в'), 'б а в'],
  [
    'another program has written it',
    '<div dir="ltr"><div>&quot;а&quot;</div>\n<div><br></div><ul><li>б</li></ul></div>',
    `${p('"а"')}<p></p>${list('б', 'в')}`,
    `${p('"а" 2')}<p></p>${list('б')}`,
    '"а" 2  - б - в',
  ],
  [
    'its lines were no paragraphs',
    '<center>а</center><center>б</center>',
    p('а') + p('б 2'),
    '<center>а</center><center>б</center><center>в</center>',
    'а б 2 в',
  ],
])('joins formatted text when %s', (_case, before, mine, theirs, words) => {
  const merged = mergeLines(before, mine, theirs, true);
  // Items have to be marked before the other tags are dropped. Each closed paragraph leaves a
  // blank, so an empty one shows up as a second blank, as in `"а" 2  - б`.
  expect(
    merged
      .replace(/<li>/g, '- ')
      .replace(/<\/p>/g, ' ')
      .replace(/<[^>]*>/g, '')
      .trim(),
  ).toBe(words);
});

it('keeps the format that one of the two has given to a line', () => {
  // Tags are no part of the key by which lines are matched, so the bold line still counts as the
  // old one. The text that differs from `before` then wins, whichever side it is on.
  const bold = p('<strong>а</strong>');
  expect(mergeLines(p('а'), bold, p('а') + p('б'), true)).toBe(bold + p('б'));
  expect(mergeLines(p('а'), p('а') + p('б'), bold, true)).toBe(bold + p('б'));
});

/**
 * The inner list goes inside the item, after its paragraph. The result has no `<li>` around it, so
 * it is meant for `items` or `steps`.
 */
const sub = (item: string, ...items: string[]) => `${p(item)}${list(...items)}`;
const items = (...lines: string[]) => `<ul>${lines.map((line) => `<li>${line}</li>`).join('')}</ul>`;
/**
 * Only the outermost list becomes a numbered one, since the pattern is tied to both ends of the
 * string.
 */
const steps = (...lines: string[]) => items(...lines).replace(/^<ul|ul>$/g, (tag) => tag.replace('u', 'o'));
/**
 * A string pattern replaces the first match only, so the number goes to the outer list.
 */
const from = (start: number, ...lines: string[]) => steps(...lines).replace('<ol>', `<ol start="${start}">`);

// An item that is gone must not leave an empty shell. When "а" and "б" go while "г" and "д" are
// added under "а", writing "г" drops the `<li>` of "а" and the inner `<ul>`, and both new lines
// end up beside "в".
it.each([
  [
    'one goes on with a list, and the other under its last item',
    list('а', 'б'),
    list('а', 'б', 'в'),
    items(p('а'), sub('б', 'г')),
    items(p('а'), sub('б', 'г'), p('в')),
  ],
  [
    'each takes out an item under another',
    items(sub('а', 'б', 'в'), p('г')),
    items(sub('а', 'б'), p('г')),
    items(sub('а', 'в'), p('г')),
    items(p('а'), p('г')),
  ],
  [
    'one goes on with the steps, and the other writes a list below',
    steps(p('а')),
    steps(p('а'), p('б')),
    steps(p('а')) + list('в') + p('г'),
    steps(p('а'), p('б')) + list('в') + p('г'),
  ],
  [
    'one writes a line between the steps, and the other goes on with them',
    steps(p('а'), p('б')),
    steps(p('а')) + p('в') + from(2, p('б')),
    steps(p('а'), p('б'), p('г')),
    steps(p('а')) + p('в') + from(2, p('б'), p('г')),
  ],
  [
    'steps with a number of their own stand under others',
    steps(p('а')) + from(7, p('б')),
    steps(p('а')) + from(7, p('б'), p('в')),
    p('г') + steps(p('а')) + from(7, p('б')),
    p('г') + steps(p('а')) + from(7, p('б'), p('в')),
  ],
  [
    'one moves an item that the other writes in bold',
    list('а', 'б'),
    items(sub('а', 'б')),
    items(p('а'), p('<strong>б</strong>')),
    items(sub('а', '<strong>б</strong>')),
  ],
  [
    'an item goes whose list the other continues',
    items(sub('а', 'б'), p('в')),
    list('в'),
    items(sub('а', 'б', 'г', 'д'), p('в')),
    list('г', 'д', 'в'),
  ],
  [
    'an item goes, but not the one above, and the other writes under it',
    items(sub('а', 'б', 'в'), p('г')),
    items(sub('а', 'б'), p('г')),
    items(`${p('а')}${items(p('б'), sub('в', 'д', 'е'))}`, p('г')),
    items(sub('а', 'б', 'д', 'е'), p('г')),
  ],
  [
    'an item goes with all under it, where the other adds to that',
    items(p('а'), sub('б', 'в')),
    list('а'),
    items(p('а'), sub('б', 'в', 'г')),
    list('а', 'г'),
  ],
  [
    'the text of two items is changed, and the other writes under the last',
    list('а', 'б'),
    list('а 2', 'б 2'),
    items(p('а'), sub('б', 'в')),
    items(p('а 2'), sub('б 2', 'в')),
  ],
  [
    'an item goes, and those under it pass to the one above, where the other adds to them',
    items(p('а'), sub('б', 'в')),
    items(sub('а', 'в')),
    items(p('а'), sub('б', 'в', 'г')),
    items(sub('а', 'в', 'г')),
  ],
  [
    'another program leaves tags open, and a list beside its item',
    '<UL class="x"><li>а<li>б</ul>',
    list('а', 'б', 'в'),
    '<UL class="x"><li>а<ul><li>г</ul><li>б</ul>',
    items(sub('а', 'г'), p('б'), p('в')),
  ],
  [
    'bold lines and a table stand there',
    '<p><b>а<br>б</b></p><table><tr><td><p>1</p><p>2</p></td></tr></table><hr>',
    '<p>в</p><p><b>а<br>б</b></p><table><tr><td><p>1</p><p>2</p></td></tr></table><hr>',
    '<p><b>а<br>б</b></p><table><tr><td><p>1</p><p>2</p></td></tr></table><hr><h2>г</h2>',
    '<p>в</p><p><b>а</b></p><p><b>б</b></p><table><tr><td><p>1</p><p>2</p></td></tr></table><hr><h2>г</h2>',
  ],
])('keeps the markup sound when %s', (_case, before, one, other, merged) => {
  // Swapping the two edits must change nothing. That works here because no row depends on whose
  // lines come first, unlike the tables above.
  expect(mergeLines(before, one, other, true)).toBe(merged);
  expect(mergeLines(before, other, one, true)).toBe(merged);
});
