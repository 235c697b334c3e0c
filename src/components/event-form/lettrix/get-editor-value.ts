import type { Editor } from '@tiptap/core';
import type { Node } from '@tiptap/pm/model';

/** Each key asks twice, and a long text is not written out twice for it. */
const values = new WeakMap<Node, string>();

/** The editor's HTML; empty while it holds no text, whatever paragraphs and marks are left. */
export function getEditorValue(editor: Editor): string {
  const { doc } = editor.state;
  const value = values.get(doc) ?? (doc.textContent === '' ? '' : editor.getHTML());
  values.set(doc, value);
  return value;
}
