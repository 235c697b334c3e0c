/*
 * Marks a document's single block, while it has no children, with a data attribute that is drawn
 * as a decoration and so stays out of the document.
 */
import { Plugin, PluginKey } from '@tiptap/pm/state';
import { Decoration, DecorationSet } from '@tiptap/pm/view';
import { EditorExtension } from '../layer/editor-extensions';

/** Hands the text to the only, empty paragraph; the style sheet draws it. */
export const Placeholder = EditorExtension.create<{ placeholder: string }>({
  name: 'placeholder',
  addOptions: () => ({ placeholder: '' }),
  addProseMirrorPlugins() {
    const attributes = { 'data-placeholder': this.options.placeholder };
    return [
      new Plugin({
        key: new PluginKey('placeholder'),
        props: {
          // A node decoration has to span exactly one node, which 0 to the content size does here.
          decorations: ({ doc }) =>
            doc.childCount === 1 && doc.child(0).childCount === 0
              ? DecorationSet.create(doc, [Decoration.node(0, doc.content.size, attributes)])
              : null,
        },
      }),
    ];
  },
});
