import { EditorExtension, EditorMarkExtension } from '../layer/editor-extensions';
import { createColoredText, createHighlight } from './readable-colors';

declare module '@tiptap/core' {
  interface Commands<ReturnType> {
    colors: {
      setColor: (color: string) => ReturnType;
      unsetColor: () => ReturnType;
      toggleHighlight: (attributes: { color: string }) => ReturnType;
      unsetHighlight: () => ReturnType;
    };
  }
}

/*
 * Colours are read from the parsed style, never from an attribute's text: what the browser took for one colour cannot
 * bring other rules with it when it is written back.
 */

/** Word processors write these wherever they colour nothing. */
const NO_COLOR = /^(?:transparent|inherit|initial|unset|revert|rgba\(.*, 0\))?$/;

const isColor = (text: string) => !NO_COLOR.test(text);

/** Spans within spans make one mark: the innermost colour wins, and a span without one keeps the outer. */
export const TextStyle = EditorMarkExtension.create({
  name: 'textStyle',
  addAttributes: () => ({
    color: {
      default: null,
      parseHTML: ({ style }) => style.color,
      renderHTML: ({ color }) => ({ style: `color: ${color}` }),
    },
  }),
  // The span may have a size as well.
  parseHTML: () => [{ tag: 'span', consuming: false, getAttrs: ({ style }) => isColor(style.color) && null }],
  renderHTML: ({ HTMLAttributes }) => ['span', HTMLAttributes, 0],
  addMarkView:
    () =>
    ({ mark }) => ({ dom: createColoredText(mark.attrs.color) }),
});

export const Color = EditorExtension.create({
  name: 'color',
  addCommands: () => ({
    setColor:
      (color) =>
      ({ commands }) =>
        commands.setMark('textStyle', { color }),
    unsetColor:
      () =>
      ({ commands }) =>
        commands.unsetMark('textStyle'),
  }),
});

export const Highlight = EditorMarkExtension.create({
  name: 'highlight',
  // Outside the text colour, which then wins over the highlight's own.
  priority: 101,
  addAttributes: () => ({
    color: {
      default: null,
      parseHTML: ({ style }) => style.backgroundColor || null,
      renderHTML: ({ color }) => (color ? { style: `background-color: ${color}` } : {}),
    },
  }),
  parseHTML: () => [
    { tag: 'mark:not([style*=background])' },
    // Other programs give the ground to a span, which may have a colour for its text as well.
    { tag: 'mark, span', consuming: false, getAttrs: ({ style }) => isColor(style.backgroundColor) && null },
  ],
  renderHTML: ({ HTMLAttributes }) => ['mark', HTMLAttributes, 0],
  addMarkView:
    () =>
    ({ mark }) => ({ dom: createHighlight(mark.attrs.color) }),
  addCommands: () => ({
    toggleHighlight:
      (attributes) =>
      ({ commands }) =>
        commands.toggleMark('highlight', attributes),
    unsetHighlight:
      () =>
      ({ commands }) =>
        commands.unsetMark('highlight'),
  }),
});
