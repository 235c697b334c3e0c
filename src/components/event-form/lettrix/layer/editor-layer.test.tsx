/*
 * Runs the whole description editor and compares the HTML that it hands out. Editors start from
 * HTML, are changed by commands, transactions, key handlers or plain-text pastes, and are read
 * back mostly through getEditorValue. Positions are those of the document model: the text of a
 * first paragraph starts at 1, that of a first list item at 3.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { htmlToText } from '@/client/models';
import { createDescriptionExtensions } from '../extensions/description-extensions';
import { getEditorValue } from '../get-editor-value';
import { ContentBoundEditor } from './content-bound-editor';

function createEditor(content: string) {
  const editor = new ContentBoundEditor({
    content,
    extensions: createDescriptionExtensions(''),
    parseOptions: { preserveWhitespace: true },
  });
  // Registered here, so the editor goes even when its test fails.
  onTestFinished(() => editor.destroy());
  return editor;
}

function pasteText(editor: ContentBoundEditor, text: string): void {
  // Takes the way of a plain-text paste, through the text parser and the paste handlers, with no
  // clipboard needed.
  editor.view.pasteText(text, Object.assign(new Event('paste'), { clipboardData: null }));
}

it('traps a command that throws, and carries out the rest of its chain', () => {
  const editor = createEditor('<p>слово</p>');
  const throwError = vi.spyOn(editor, 'throwError').mockImplementation(() => undefined);
  const fail = () => {
    throw new RangeError('x'.repeat(150));
  };
  // The chain answers false for the one failed step, yet the selection before it and the bold
  // after it hold.
  expect(editor.chain().selectAll().command(fail).toggleBold().run()).toBe(false);
  expect(getEditorValue(editor)).toBe('<p><strong>слово</strong></p>');
  // The 150 letters are cut to 97 and three dots, 100 characters in all.
  expect(throwError.mock.calls[0]?.[0].message).toBe(
    `ExecuteCommandError \n\t - RangeError: ${'x'.repeat(97)}...`,
  );
});

it('has no value while it holds no text', () => {
  expect(getEditorValue(createEditor('<p></p><ul><li><p><br></p></li></ul>'))).toBe('');
});

it.each([
  ['a paragraph broken in its source', '<p>раз,\n  <b>два</b></p>', '<p>раз, <strong>два</strong></p>'],
  [
    'an empty line of a mail',
    '<div>раз<br></div><div><i><br></i></div><div>два</div>',
    '<p>раз</p><p></p><p>два</p>',
  ],
  ['an empty line of a document', '<p>раз</p><br><p>два</p>', '<p>раз</p><p></p><p>два</p>'],
  ['a line before a block', 'раз<br><div>два</div>', '<p>раз</p><p>два</p>'],
  [
    'plain text before a list',
    'раз\nдва\n<ul><li>три</li></ul>',
    '<p>раз<br>два</p><ul><li><p>три</p></li></ul>',
  ],
  ['a program', '<pre>раз\n  два</pre>', '<pre>раз<br>  два</pre>'],
  ['an empty line above all others', '<br><div>раз</div>', '<p></p><p>раз</p>'],
  [
    'a message of a chat',
    '<span style="white-space: pre-wrap; display: inline !important">раз\n\n<b>два\nтри</b></span>',
    '<p>раз<br><br><strong>два<br>три</strong></p>',
  ],
  [
    'a message that a newer browser has copied',
    '<div style="white-space-collapse: preserve">раз\nдва</div>',
    '<p>раз<br>два</p>',
  ],
  [
    'blocks of any kind',
    '<center>раз</center><dl><dt>два</dt><dd>три</dd></dl><b style="display: block">четыре</b>пять',
    '<p>раз</p><p>два</p><p>три</p><p><strong>четыре</strong></p><p>пять</p>',
  ],
  [
    'the name and the hour above a message',
    '<div style="display: flex"><b>Анна</b><span>10:45</span></div>привет',
    '<p><strong>Анна</strong></p><p>10:45</p><p>привет</p>',
  ],
])('has the lines that a browser shows: %s', (_name, html, value) => {
  expect(getEditorValue(createEditor(html))).toBe(value);
});

it.each([
  '<p>раз<br><br></p><p>два</p>',
  '<div>раз</div><br><br><div>два</div>',
  '<p><strong>раз<br><br></strong></p><p>два</p>',
])('loses no empty line, however often a text is saved: %s', (html) => {
  // What is saved a second time is the same, and its text still has the lines of the first source.
  const saved = getEditorValue(createEditor(html));
  expect(getEditorValue(createEditor(saved))).toBe(saved);
  expect(htmlToText(saved)).toBe(htmlToText(html));
});

it('takes the lines of a plain text, and gives them back, as they are', () => {
  const editor = createEditor('');
  const text = 'Добрый день!\n\nПовестка:\r\n  сроки';
  pasteText(editor, text);
  // A carriage return with its line feed is one break, and two feeds in a row leave an empty
  // paragraph.
  expect(getEditorValue(editor)).toBe('<p>Добрый день!</p><p></p><p>Повестка:</p><p>  сроки</p>');
  editor.commands.selectAll();
  const { text: copied } = editor.view.serializeForClipboard(editor.state.selection.content());
  expect(copied).toBe(text.replace('\r', ''));
});

it.each([
  ['an empty item', '', 3, 3, '- носки\n- куртка\n', ['носки', 'куртка']],
  ['the start of one', 'шарф', 3, 3, '1. носки\n2. куртка\n', ['носки', 'куртка', 'шарф']],
  ['the end of one', 'шарф', 7, 7, '• носки\n\n• куртка', ['шарф', 'носки', 'куртка']],
  ['the place of another', 'шарф', 3, 7, 'носки\nкуртка', ['носки', 'куртка']],
  ['a text', 'шарф', 5, 5, '- 5 -', ['ша- 5 -рф']],
])('pasted into %s, the lines of a plain text are items', (_place, item, from, to, text, items) => {
  const write = (lines: string[]) => `<ul>${lines.map((line) => `<li><p>${line}</p></li>`).join('')}</ul>`;
  const editor = createEditor(write([item, 'шапка']));
  // With шарф as the item, 3 is before its first letter, 5 in its middle and 7 behind its last.
  editor.commands.setTextSelection({ from, to });
  pasteText(editor, text);
  // Pasted at 7, a first line with a marker starts an item of its own instead of going on with the
  // text; at 5, a single line stays text despite its marker.
  expect(getEditorValue(editor)).toBe(write([...items, 'шапка']));
});

it('lets one write above a table that begins the text, and below one that ends it', () => {
  const table = '<table><tr><td><p>раз</p></td></tr></table>';
  const editor = createEditor(table);
  // Table, row, cell and paragraph open with one position each, so 4 is the start of the cell's
  // text.
  editor.commands.setTextSelection(4);
  editor.commands.runKeyboardShortcut('Enter');
  // The paragraph below is there because a document has to end with a block that has room for the
  // caret.
  expect(getEditorValue(editor)).toBe(`<p></p>${table}<p></p>`);
});

it('keeps a table when somebody deletes after it and goes on writing', () => {
  const table = '<table><tr><td><p>раз</p></td></tr></table>';
  const editor = createEditor(`${table}<p>после</p>`);
  // Before the first letter: five letters and the paragraph's closing position are taken off the
  // end.
  editor.commands.setTextSelection(editor.state.doc.content.size - 'после'.length - 1);
  const backspace = new KeyboardEvent('keydown', { key: 'Backspace' });
  editor.view.someProp('handleKeyDown', (handle) => handle(editor.view, backspace));
  // Were the table selected by then, the typed dash would take its place.
  editor.view.dispatch(editor.state.tr.insertText('-'));
  expect(getEditorValue(editor)).toBe(`${table}<p>-после</p>`);
});

const link = (text: string, address = text) =>
  `<a href="https://${address}" target="_blank" rel="noopener noreferrer">${text}</a>`;

it.each([
  ['goes on', link('www.ab.ru'), 10, '/docs', link('www.ab.ru/docs')],
  ['is corrected', link('www.ab.ru'), 6, 'x', link('www.axb.ru')],
  ['is broken off', link('www.ab.ru/docs'), 10, ' ', `${link('www.ab.ru')} /docs`],
  ['is an address no more', link('www.ab.ru'), 2, ' ', 'w ww.ab.ru'],
  ['ends before a stop', link('www.ab.ru'), 10, '.', `${link('www.ab.ru')}.`],
  ['never was its own', link('www.ab.ru', 'cd.ru'), 6, 'x', link('www.axb.ru', 'cd.ru')],
])('a link follows the address that it shows, which %s', (_name, before, position, typed, after) => {
  const editor = createEditor(`<p>${before}</p>`);
  editor.view.dispatch(editor.state.tr.insertText(typed, position));
  // The last case shows one address and leads to another, so only its text changes.
  expect(getEditorValue(editor)).toBe(`<p>${after}</p>`);
});

it('makes a link of an address that ends what was typed, but not of one that others have left so', () => {
  const editor = createEditor('<p>www.ab.ru</p><p>см. </p>');
  const [blur, end] = [{ event: new Event('blur') }, editor.state.doc.content.size - 1];
  // Nothing has been typed yet, so the blur leaves the address as plain text.
  editor.view.dispatch(editor.state.tr.setMeta('blur', blur));
  expect(getEditorValue(editor)).toBe('<p>www.ab.ru</p><p>см. </p>');

  editor.commands.setTextSelection(end);
  for (const letter of 'www.cd.ru') editor.view.dispatch(editor.state.tr.insertText(letter));
  const linked = `<p>www.ab.ru</p><p>см. ${link('www.cd.ru')}</p>`;
  expect(getEditorValue(editor)).toBe(linked);
  // The value already has the link, made on a state derived for it; the editor's own document gets
  // it with the blur.
  expect(editor.getHTML()).not.toContain('href');
  editor.view.dispatch(editor.state.tr.setMeta('blur', blur));
  expect(editor.getHTML()).toBe(linked);
  // Linking has not moved the caret: it stands behind the nine characters typed.
  expect(editor.state.selection.from).toBe(end + 'www.cd.ru'.length);

  editor.replaceContent('<p>www.ef.ru</p>');
  expect(getEditorValue(editor)).toBe('<p>www.ef.ru</p>');
});
