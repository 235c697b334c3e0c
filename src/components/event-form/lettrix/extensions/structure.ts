/*
 * Supplies the frame that the other nodes fit into: the root, text, paragraphs and line breaks,
 * with undo beside them. BLOCKS is the content rule that makes the document end in a block of the
 * ending group.
 */
import { history, redo, undo } from '@tiptap/pm/history';
import { keymap } from '@tiptap/pm/keymap';
import { endsLine, isEmptyLine } from '@/components/form-model';
import { EditorExtension, EditorNodeExtension } from '../layer/editor-extensions';

/** Last comes something with room for the caret behind its text. */
export const BLOCKS = 'block* ending';

export const Document = EditorNodeExtension.create({ name: 'doc', topNode: true, content: BLOCKS });

export const Text = EditorNodeExtension.create({ name: 'text', group: 'inline' });

export const Paragraph = EditorNodeExtension.create({
  name: 'paragraph',
  // The first kind of block is the one that an empty document gets.
  priority: 1000,
  group: 'block ending',
  content: 'inline*',
  // In getAttrs, false refuses the element and null accepts it without attributes.
  parseHTML: () => [{ tag: 'p' }, { tag: 'div, br', getAttrs: (line) => isEmptyLine(line) && null }],
  renderHTML: ({ HTMLAttributes }) => ['p', HTMLAttributes, 0],
});

export const HardBreak = EditorNodeExtension.create({
  name: 'hardBreak',
  group: 'inline',
  inline: true,
  selectable: false,
  linebreakReplacement: true,
  // The order counts: a break that only ends its line is dropped before the general rule can keep
  // it.
  parseHTML: () => [{ tag: 'br', ignore: true, getAttrs: (br) => endsLine(br) && null }, { tag: 'br' }],
  renderHTML: () => ['br'],
  renderText: () => '\n',
  addKeyboardShortcuts() {
    return {
      'Shift-Enter': () => this.editor.chain().insertContent({ type: this.name }).scrollIntoView().run(),
    };
  },
});

export const History = EditorExtension.create({
  name: 'history',
  addProseMirrorPlugins: () => [history(), keymap({ 'Mod-z': undo, 'Shift-Mod-z': redo, 'Mod-y': redo })],
});
