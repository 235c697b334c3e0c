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
