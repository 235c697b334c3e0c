import type { Editor } from '@tiptap/core';
import { debounce } from 'es-toolkit';
import { useEffect } from 'react';
import { useLatestCallback } from '@/foundation/state/react';

/** With a delay, only the last of the events that follow each other within it is heard. */
export function useEditorEvent(
  editor: Editor | null,
  name: 'update' | 'focus' | 'blur' | 'transaction',
  listener: (editor: Editor) => void,
  delayMs = 0,
): void {
  const latest = useLatestCallback(listener);
  useEffect(() => {
    if (!editor) return;
    const call = () => latest(editor);
    const delayed = debounce(call, delayMs);
    const hear = delayMs > 0 ? delayed : call;
    editor.on(name, hear);
    return () => {
      delayed.cancel();
      editor.off(name, hear);
    };
  }, [editor, name, latest, delayMs]);
}
