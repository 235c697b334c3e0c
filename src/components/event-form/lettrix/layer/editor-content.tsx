import { type HTMLAttributes, memo, useLayoutEffect, useRef } from 'react';
import type { ContentBoundEditor } from './content-bound-editor';

interface EditorContentProps extends HTMLAttributes<HTMLDivElement> {
  editor: ContentBoundEditor | null;
}

/** Takes the editor's surface onto the page. When it goes, another one may take the same surface. */
export const EditorContent = memo(function EditorContent({ editor, ...rest }: EditorContentProps) {
  const hostRef = useRef<HTMLDivElement>(null);

  useLayoutEffect(() => {
    const host = hostRef.current;
    if (!host || !editor || editor.isDestroyed || editor.contentComponent) return;
    const surface = editor.view.dom;
    host.append(surface);
    editor.contentComponent = host;
    return () => {
      editor.contentComponent = null;
      surface.remove();
    };
  }, [editor]);

  return <div {...rest} ref={hostRef} />;
});
