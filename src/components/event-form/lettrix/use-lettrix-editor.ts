/*
 * Creates the description editor and keeps its content in step with the `value` prop in both
 * directions. A new `value` replaces the content, and an edit is reported through `onChange`. Both
 * paths go through `getValue`, which relies on the `stored` pair to tell a real edit from a mere
 * difference in how the editor writes HTML.
 */
import type { Editor } from '@tiptap/core';
import { useEffect, useRef, useState } from 'react';
import { formatMessage } from '@/foundation/messages';
import { useLatestCallback } from '@/foundation/state/react';
import { messages } from '../messages';
import { createDescriptionExtensions } from './extensions/description-extensions';
import { getEditorValue } from './get-editor-value';
import type { ContentBoundEditor } from './layer/content-bound-editor';
import { useEditor } from './layer/use-editor';
import { useEditorEvent } from './layer/use-editor-event';

const FOCUS_DEBOUNCE_MS = 200;

export interface LettrixEditorOptions {
  /** HTML. */
  value?: string;
  /** The first one stays. */
  placeholder?: string;
  isEditable?: boolean;
  onChange?: (value: string) => void;
  onFocus?: () => void;
}

/** An editor that follows `value`, and that `value` follows. */
export function useLettrixEditor({
  value = '',
  placeholder = '',
  isEditable = true,
  onChange,
  onFocus,
}: LettrixEditorOptions) {
  // State keeps the first value and one set of extensions for the component's life; later values
  // arrive through `follow`.
  const [first] = useState(() => ({ value, extensions: createDescriptionExtensions(placeholder) }));
  const editor = useEditor({
    extensions: first.extensions,
    content: first.value,
    editable: isEditable,
    parseOptions: { preserveWhitespace: true },
    editorProps: {
      attributes: {
        role: 'textbox',
        'aria-multiline': 'true',
        'aria-label': formatMessage(messages.description),
      },
    },
  });
  /** The editor writes in its own way what others have written. Nobody has changed a text by that. */
  const stored = useRef({ value: first.value, own: '' });
  // Returns the outside text as long as the editor's output equals what it gave for that text. If
  // `a<br>` came in and the editor writes `<p>a</p>`, the result stays `a<br>` until the output
  // changes.
  const getValue = (from: Editor) => {
    const own = getEditorValue(from);
    return own === stored.current.own ? stored.current.value : own;
  };

  useEffect(() => {
    if (editor) stored.current.own = getEditorValue(editor);
  }, [editor]);

  const follow = useLatestCallback((from: ContentBoundEditor) => {
    // After typing, the parent usually passes the reported text back as `value`. It matches here,
    // so the content is not replaced under the cursor.
    if (value === getValue(from)) return;
    from.replaceContent(value);
    stored.current = { value, own: getEditorValue(from) };
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: it follows the value, and nothing else.
  useEffect(() => {
    if (editor && !editor.isDestroyed) follow(editor);
  }, [editor, value, follow]);

  useEffect(() => {
    if (!editor || editor.isDestroyed) return;
    // The `false` keeps tiptap from emitting `update`, which would call `onChange` though no text
    // has changed.
    editor.setEditable(isEditable, false);
    editor.view.dom.setAttribute('aria-readonly', String(!isEditable));
  }, [editor, isEditable]);

  useEditorEvent(editor, 'update', (updated) => onChange?.(getValue(updated)));
  useEditorEvent(editor, 'focus', () => onFocus?.(), FOCUS_DEBOUNCE_MS);
  useEditorEvent(
    editor,
    'blur',
    (left) => {
      // The handler runs after a delay, and the editor may have regained focus by then, so focus
      // is checked again before clearing.
      if (!left.isFocused && getEditorValue(left) === '') left.commands.clearContent();
    },
    FOCUS_DEBOUNCE_MS,
  );

  return editor;
}
