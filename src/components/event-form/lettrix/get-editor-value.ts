import { type Editor, getHTMLFromFragment } from '@tiptap/core';
import type { Node } from '@tiptap/pm/model';
import { linkLastTyped } from './extensions/autolink';

/** Each key asks twice, and a long text is not written out twice for it. */
const values = new WeakMap<Node, string>();

/** The editor shows an empty line after such a break, which a browser, and the editor itself, would not read there. */
const LAST_BREAK = /<br>(?=(?:<\/\w+>)*?<\/(?:p|h\d)>)/g;

/** The editor's HTML; empty while it holds no text, whatever paragraphs and marks are left. */
export function getEditorValue(editor: Editor): string {
  const { doc } = editor.state;
  const write = () => {
    const { content } = linkLastTyped(editor.state).doc;
    return getHTMLFromFragment(content, editor.schema).replace(LAST_BREAK, '<br><br>');
  };
  const value = values.get(doc) ?? (doc.textContent === '' ? '' : write());
  values.set(doc, value);
  return value;
}
