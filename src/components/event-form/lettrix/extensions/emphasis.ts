import type { CommandProps, MarkConfig } from '@tiptap/core';
import { capitalize } from '@/foundation/text';
import { EditorMarkExtension } from '../layer/editor-extensions';

declare module '@tiptap/core' {
  interface Commands<ReturnType> {
    emphasis: {
      toggleBold: () => ReturnType;
      toggleItalic: () => ReturnType;
      toggleUnderline: () => ReturnType;
    };
  }
}

/** A mark without values of its own: a command and a key put it on the selected text, or take it off. */
function createEmphasis(
  name: 'bold' | 'italic' | 'underline',
  tag: string,
  parseRules: MarkConfig['parseHTML'],
) {
  return EditorMarkExtension.create({
    name,
    parseHTML: parseRules,
    renderHTML: () => [tag, 0],
    addCommands: () => ({
      [`toggle${capitalize(name)}`]:
        () =>
        ({ commands }: CommandProps) =>
          commands.toggleMark(name),
    }),
    addKeyboardShortcuts: () => ({
      [`Mod-${name.charAt(0)}`]: ({ editor }) => editor.commands.toggleMark(name),
    }),
  });
}

export const Bold = createEmphasis('bold', 'strong', () => [
  { tag: 'strong' },
  // Some word processors wrap all that is copied in a <b> that is not bold.
  { tag: 'b', getAttrs: ({ style }) => style.fontWeight !== 'normal' && null },
  { style: 'font-weight', getAttrs: (weight) => /^(?:bold|[6-9]00)/.test(weight) && null },
]);

export const Italic = createEmphasis('italic', 'em', () => [
  { tag: 'em' },
  { tag: 'i' },
  { style: 'font-style=italic' },
]);

export const Underline = createEmphasis('underline', 'u', () => [
  { tag: 'u' },
  { style: 'text-decoration', getAttrs: (decoration) => decoration.includes('underline') && null },
]);
