import { useEffect, useState } from 'react';
import { formatMessage } from '@/foundation/messages';
import { useLatestCallback } from '@/foundation/state/react';
import { messages } from '../messages';
import { createDescriptionExtensions } from './extensions/description-extensions';
import { getEditorValue } from './get-editor-value';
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
  /** The editor spells the value that it started with in another way. */
  onInit?: (value: string, given: string) => void;
  onFocus?: () => void;
}

/** An editor that follows `value`, and that `value` follows. */
export function useLettrixEditor({
  value = '',
  placeholder = '',
  isEditable = true,
  onChange,
  onInit,
  onFocus,
}: LettrixEditorOptions) {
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
  const reportInit = useLatestCallback((own: string) => {
    if (value === first.value && own !== value) onInit?.(own, value);
  });

  useEffect(() => {
    if (editor) reportInit(getEditorValue(editor));
  }, [editor, reportInit]);

  useEffect(() => {
    if (editor && !editor.isDestroyed && value !== getEditorValue(editor)) editor.replaceContent(value);
  }, [editor, value]);

  useEffect(() => {
    if (!editor || editor.isDestroyed) return;
    editor.setEditable(isEditable, false);
    editor.view.dom.setAttribute('aria-readonly', String(!isEditable));
  }, [editor, isEditable]);

  useEditorEvent(editor, 'update', (updated) => onChange?.(getEditorValue(updated)));
  useEditorEvent(editor, 'focus', () => onFocus?.(), FOCUS_DEBOUNCE_MS);
  useEditorEvent(
    editor,
    'blur',
    (left) => {
      if (!left.isFocused && getEditorValue(left) === '') left.commands.clearContent();
    },
    FOCUS_DEBOUNCE_MS,
  );

  return editor;
}
