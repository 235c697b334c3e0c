/*
 * Spells out how two edits of one text are joined line by line.
 */
import { expect, it } from 'vitest';
import { mergeLines } from './merge-lines';

const LIST = 'молоко\nхлеб';

it.each([
  ['both add to a list', LIST, `${LIST}\nяйца`, `${LIST}\nсыр`, `${LIST}\nсыр\nяйца`],
  ['each takes out what they have bought, and adds', LIST, 'хлеб\nяйца', 'молоко\nсыр', 'сыр\nяйца'],
  ['both write the first words', '', 'яйца', 'сыр', 'сыр\nяйца'],
  ['both write the same', LIST, `${LIST}\nсыр`, `${LIST}\nсыр`, `${LIST}\nсыр`],
  ['one line is changed by both', LIST, 'молоко 2\nхлеб', 'молоко 3\nхлеб', 'молоко 3\nмолоко 2\nхлеб'],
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
  expect(mergeLines(before, mine, theirs)).toBe(merged);
});
