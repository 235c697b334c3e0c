import type { Editor } from '@tiptap/core';
import { useEffect, useRef, useState } from 'react';
import { useLatestCallback } from '@/foundation/state/react';
import { useEditorEvent } from './layer/use-editor-event';

const MAX_SHORT_HEIGHT = 300;

/** The toolbar of a short text stands in the editor's root; that of a long one is left to the page. */
export function useBubbleToolbarRoot(editor: Editor | null) {
  const outerRootRef = useRef<HTMLDivElement>(null);
  const editorContentRef = useRef<HTMLDivElement>(null);
  const [bubbleToolbarRoot, setRoot] = useState<HTMLElement | null>(null);

  const measure = useLatestCallback(() => {
    const height = editorContentRef.current?.offsetHeight ?? Number.POSITIVE_INFINITY;
    setRoot(height <= MAX_SHORT_HEIGHT ? outerRootRef.current : null);
  });
  useEffect(() => {
    if (editor) measure();
  }, [editor, measure]);
  useEditorEvent(editor, 'update', measure);
  useEditorEvent(editor, 'focus', measure);

  return { outerRootRef, editorContentRef, bubbleToolbarRoot };
}
