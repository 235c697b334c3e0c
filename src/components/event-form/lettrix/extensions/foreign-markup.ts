import type { NodeConfig } from '@tiptap/core';
import { Selection } from '@tiptap/pm/state';
import { EditorExtension, EditorMarkExtension, EditorNodeExtension } from '../layer/editor-extensions';
import { BLOCKS } from './structure';

/*
 * What other programs write into a description. The editor offers none of it, but who corrects a word in a table must
 * not lose the table.
 */

/** An element is written back under the name that it came with. */
const createTagAttribute = (tags: readonly string[]) => ({
  tag: { default: tags[0], parseHTML: ({ localName }: HTMLElement) => localName, rendered: false },
});

function createBlock(name: string, tags: readonly string[], config: Partial<NodeConfig>) {
  return EditorNodeExtension.create({
    name,
    addAttributes: () => createTagAttribute(tags),
    parseHTML: () => tags.map((tag) => ({ tag })),
    renderHTML: ({ node, HTMLAttributes }) => [node.attrs.tag, HTMLAttributes, 0],
    ...config,
  });
}

/** Read from the parsed style, as colours are. */
const createStyleAttribute = (name: 'fontSize' | 'textAlign', rule: string) => ({
  [name]: {
    default: null,
    parseHTML: ({ style }: HTMLElement) => style[name] || null,
    renderHTML: ({ [name]: value }: Record<string, unknown>) => (value ? { style: `${rule}: ${value}` } : {}),
  },
});

const TEXT_TAGS = ['s', 'del', 'sub', 'sup', 'code'];
const CELL_TAGS = ['td', 'th'];

export const foreignMarkup = [
  EditorMarkExtension.create({
    name: 'foreignText',
    // Several may lie over one text.
    excludes: '',
    addAttributes: () => createTagAttribute(TEXT_TAGS),
    parseHTML: () => TEXT_TAGS.map((tag) => ({ tag })),
    renderHTML: ({ mark }) => [mark.attrs.tag, 0],
  }),
  EditorMarkExtension.create({
    name: 'fontSize',
    addAttributes: () => createStyleAttribute('fontSize', 'font-size'),
    parseHTML: () => [
      { tag: 'span', consuming: false, getAttrs: ({ style }) => style.fontSize !== '' && null },
    ],
    renderHTML: ({ HTMLAttributes }) => ['span', HTMLAttributes, 0],
  }),
  EditorExtension.create({
    name: 'textAlign',
    addGlobalAttributes: () => [
      {
        types: ['paragraph', 'heading', 'tableCell'],
        attributes: createStyleAttribute('textAlign', 'text-align'),
      },
    ],
  }),
  createBlock('heading', ['h1', 'h2', 'h3', 'h4', 'h5', 'h6'], {
    group: 'block ending',
    content: 'inline*',
    defining: true,
  }),
  createBlock('quote', ['blockquote'], { group: 'block ending', content: BLOCKS, defining: true }),
  createBlock('preformatted', ['pre'], { group: 'block ending', content: 'inline*', whitespace: 'pre' }),
  createBlock('rule', ['hr'], { group: 'block', renderHTML: () => ['hr'] }),
  createBlock('table', ['table'], {
    group: 'block',
    content: 'tableRow+',
    isolating: true,
    // A backspace after it would select it unseen, and the next letter would take its place.
    selectable: false,
    addKeyboardShortcuts() {
      const { editor, name } = this;
      return {
        // There is no other way to write above a table that begins the text.
        Enter: () => {
          const { doc, selection } = editor.state;
          const isAtStart = selection.empty && selection.from === Selection.atStart(doc).from;
          return (
            isAtStart &&
            doc.firstChild?.type.name === name &&
            editor.chain().insertContentAt(0, { type: 'paragraph' }).setTextSelection(1).run()
          );
        },
      };
    },
  }),
  createBlock('tableRow', ['tr'], { content: 'tableCell+' }),
  createBlock('tableCell', CELL_TAGS, {
    content: BLOCKS,
    isolating: true,
    addAttributes: () => ({
      ...createTagAttribute(CELL_TAGS),
      colspan: { default: null },
      rowspan: { default: null },
    }),
  }),
];
