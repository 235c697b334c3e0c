import { useEffect, useReducer, useState } from 'react';
import { useLatestRef } from '@/foundation/state/react';
import { ContentBoundEditor, type ContentBoundEditorOptions } from './content-bound-editor';

/** One editor for the life of its owner, which is drawn again two frames after each transaction. */
export function useEditor(options: ContentBoundEditorOptions): ContentBoundEditor | null {
  const [editor, setEditor] = useState<ContentBoundEditor | null>(null);
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const latestOptions = useLatestRef(options);

  useEffect(() => {
    const created = new ContentBoundEditor(latestOptions.current);
    let frame = 0;
    // The typed letter is painted first; buttons may follow it.
    created.on('transaction', () => {
      cancelAnimationFrame(frame);
      frame = requestAnimationFrame(() => {
        frame = requestAnimationFrame(redraw);
      });
    });
    setEditor(created);
    return () => {
      cancelAnimationFrame(frame);
      created.destroy();
    };
  }, [latestOptions]);

  return editor;
}
