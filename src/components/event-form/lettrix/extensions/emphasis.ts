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

export const Bold = EditorMarkExtension.create({
  name: 'bold',
  parseHTML: () => [
    { tag: 'strong' },
    // Some word processors wrap all that is copied in a <b> that is not bold.
    { tag: 'b', getAttrs: ({ style }) => style.fontWeight !== 'normal' && null },
    { style: 'font-weight', getAttrs: (weight) => /^(?:bold|[6-9]00)/.test(weight) && null },
  ],
  renderHTML: () => ['strong', 0],
  addCommands: () => ({
    toggleBold:
      () =>
      ({ commands }) =>
        commands.toggleMark('bold'),
  }),
  addKeyboardShortcuts: () => ({ 'Mod-b': ({ editor }) => editor.commands.toggleBold() }),
});

export const Italic = EditorMarkExtension.create({
  name: 'italic',
  parseHTML: () => [{ tag: 'em' }, { tag: 'i' }, { style: 'font-style=italic' }],
  renderHTML: () => ['em', 0],
  addCommands: () => ({
    toggleItalic:
      () =>
      ({ commands }) =>
        commands.toggleMark('italic'),
  }),
  addKeyboardShortcuts: () => ({ 'Mod-i': ({ editor }) => editor.commands.toggleItalic() }),
});

export const Underline = EditorMarkExtension.create({
  name: 'underline',
  parseHTML: () => [
    { tag: 'u' },
    { style: 'text-decoration', getAttrs: (decoration) => decoration.includes('underline') && null },
  ],
  renderHTML: () => ['u', 0],
  addCommands: () => ({
    toggleUnderline:
      () =>
      ({ commands }) =>
        commands.toggleMark('underline'),
  }),
  addKeyboardShortcuts: () => ({ 'Mod-u': ({ editor }) => editor.commands.toggleUnderline() }),
});
