import { expect, it, onTestFinished, vi } from 'vitest';
import { createDescriptionExtensions } from '../extensions/description-extensions';
import { getEditorValue } from '../get-editor-value';
import { ContentBoundEditor } from './content-bound-editor';

function createEditor(content: string) {
  const editor = new ContentBoundEditor({ content, extensions: createDescriptionExtensions('') });
  onTestFinished(() => editor.destroy());
  return editor;
}

it('traps a command that throws, and carries out the rest of its chain', () => {
  const editor = createEditor('<p>слово</p>');
  const throwError = vi.spyOn(editor, 'throwError').mockImplementation(() => undefined);
  const fail = () => {
    throw new RangeError('x'.repeat(150));
  };
  expect(editor.chain().selectAll().command(fail).toggleBold().run()).toBe(false);
  expect(getEditorValue(editor)).toBe('<p><strong>слово</strong></p>');
  expect(throwError.mock.calls[0]?.[0].message).toBe(
    `ExecuteCommandError \n\t - RangeError: ${'x'.repeat(97)}...`,
  );
});

it('has no value while it holds no text', () => {
  expect(getEditorValue(createEditor('<p></p><ul><li><p><br></p></li></ul>'))).toBe('');
});

it('lets one write above a table that begins the text, and below one that ends it', () => {
  const table = '<table><tr><td><p>раз</p></td></tr></table>';
  const editor = createEditor(table);
  editor.commands.setTextSelection(4);
  editor.commands.runKeyboardShortcut('Enter');
  expect(getEditorValue(editor)).toBe(`<p></p>${table}<p></p>`);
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
  expect(getEditorValue(editor)).toBe(`<p>${after}</p>`);
});
