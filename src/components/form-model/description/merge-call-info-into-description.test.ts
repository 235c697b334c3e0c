/*
 * Checks that only the block of a call is written, replaced or removed, while the person's own
 * text stays, in plain and in rich descriptions.
 */
import { expect, it } from 'vitest';
import { mergeCallInfoIntoDescription } from './merge-call-info-into-description';

const LINE = '---------------------------';
const block = (id: string, glue = '\n') => [LINE, `ID звонка: ${id}`, 'Код доступа: 77', LINE].join(glue);
/**
 * Ruled by the same dashes as the block, so the dashes alone must not mark a text for removal.
 */
const ruled = `${LINE}\nсвоё\n${LINE}`;

// In a replacement string '$&' would stand for the matched text; the id '$&2' has to come out
// literally.
it.each([
  ['an empty text', '', '1', block('1')],
  ['a text', 'План', '1', `${block('1')}\nПлан`],
  ['another call', `${block('1')}\nПлан`, '$&2', `${block('$&2')}\nПлан`],
  ['no call any more', `${block('1')}\nПлан`, null, 'План'],
  ["the person's own lines after the block", `${block('1')}\n${ruled}`, null, ruled],
  ['their lines alone', ruled, '1', `${block('1')}\n${ruled}`],
])('%s', (_name, description, id, expected) => {
  expect(mergeCallInfoIntoDescription(description, { id, password: '77' }, false)).toBe(expected);
});

it('finds the block as the editor rewrote it, and escapes what it puts in', () => {
  const merged = mergeCallInfoIntoDescription(
    `<p>${block('1', '<br>')}</p>`,
    { id: '<b>', password: '77' },
    true,
  );
  expect(merged).toBe(`<p>${block('&lt;b&gt;', '<br/>')}</p>`);
  expect(mergeCallInfoIntoDescription(merged, null, true)).toBe('');
});
