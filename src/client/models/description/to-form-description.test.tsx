/*
 * Checks what a stored description becomes for the plain field and for the rich editor, depending
 * on its declared type, the mode and the kind of calendar.
 */
import { expect, it } from 'vitest';
import type { CalendarType, DescType } from '@/config';
import { toFormDescription } from './to-form-description';

/**
 * The mode is passed explicitly, so the results do not depend on the configured default.
 */
const convert = (
  description: string,
  descType: DescType | null,
  isRich: boolean,
  type: CalendarType = 'PERSONAL',
) => toFormDescription({ description, descType, calendar: { type } }, isRich);

// With the type `null`, markup is detected from the text itself: an e-mail address in angle
// brackets must not pass for a tag, or it would be lost.
it.each<[string, DescType | null, string]>([
  ['Иван <ivan@example.ru>\n\n a < b &amp;', 'TEXT', 'Иван <ivan@example.ru>\n\n a < b &amp;'],
  ['Иван <ivan@example.ru>', null, 'Иван <ivan@example.ru>'],
  ['Раз\r\nдва', null, 'Раз\nдва'],
  ['<p>Раз<br>два</p><ul><li><p>три</p></li></ul><script>x</script>', 'HTML', 'Раз\nдва\n• три'],
  [
    '<a href="https://a.ru">сайт</a> <a href="https://b.ru">https://b.ru</a>',
    null,
    'сайт https://a.ru https://b.ru',
  ],
  [
    '<div>Раз<br></div><div><br></div>\n<div>два</div><p></p><p>три</p><p>&nbsp;</p><p>четыре</p>',
    'HTML',
    'Раз\n\nдва\n\nтри\n\u00a0\nчетыре',
  ],
  [
    '<center>Вход</center><address>со двора</address><dl><dt>Код</dt><dd><b>12</b>34</dd></dl><footer>Ждём</footer>',
    'HTML',
    'Вход\nсо двора\nКод\n1234\nЖдём',
  ],
])('for the plain field: %j', (description, descType, expected) => {
  expect(convert(description, descType, false)).toBe(expected);
});

// The closing bracket and full stop stay out of the link, as the address has no opening bracket of
// its own. A quote ends an address, so it cannot reach into `href`.
it.each([
  ['Иван <ivan@example.ru>\nи всё', 'Иван &lt;ivan@example.ru&gt;<br/>и всё'],
  [
    '(см. example.ru/a?b=1&c=2).',
    '(см. <a href="https://example.ru/a?b=1&amp;c=2">example.ru/a?b=1&amp;c=2</a>).',
  ],
  ['http://a.ru/"onclick="x', '<a href="http://a.ru/">http://a.ru/</a>&quot;onclick=&quot;x'],
  ['отчёт.docx, readme.rus, my.info@mail.ru', 'отчёт.docx, readme.rus, my.info@mail.ru'],
])('for the rich editor: %j', (description, expected) => {
  expect(convert(description, 'TEXT', true)).toBe(expected);
});

it('leaves HTML to the rich editor, except that of a holiday', () => {
  expect(convert('<b>Ура</b>', 'HTML', true)).toBe('<b>Ура</b>');
  // A holiday is turned into text even though the rich mode is on.
  expect(convert('<b>Ура</b>', 'HTML', true, 'HOLIDAYS')).toBe('Ура');
});
