import type { Editor } from '@tiptap/core';
import type { Node } from '@tiptap/pm/model';

/** Each key asks twice, and a long text is not written out twice for it. */
const values = new WeakMap<Node, string>();

/** The editor shows an empty line after such a break, which a browser, and the editor itself, would not read there. */
const LAST_BREAK = /<br>(?=(?:<\/\w+>)*?<\/(?:p|h\d)>)/g;

/** The editor's HTML; empty while it holds no text, whatever paragraphs and marks are left. */
export function getEditorValue(editor: Editor): string {
  const { doc } = editor.state;
  const value =
    values.get(doc) ?? (doc.textContent === '' ? '' : editor.getHTML().replace(LAST_BREAK, '<br><br>'));
  values.set(doc, value);
  return value;
}
