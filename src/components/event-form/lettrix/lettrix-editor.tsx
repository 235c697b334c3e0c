/*
 * Chooses between two ways of editing a text: the rich editor, or a plainer view for texts too
 * long or too full of tags for it. The choice is made from the first value and made again when the
 * plain view is left, with the HTML it hands over. The rich editor shares one editor object
 * between its content, its link handling and the bubble toolbar, which is loaded apart and drawn
 * once that object exists.
 */
import { useState } from 'react';
import { CustomScrollbar, SCROLLBAR_AUTO_HIDE_DELAY } from '@/components/controls';
import { classNames } from '@/kit';
import { lazyComponent } from '@/shell/lazy';
import { getTestIdProps } from '@/ui/test-attributes';
import { useIsDarkTheme } from '@/ui/theme';
import { EditorContent } from './layer/editor-content';
import styles from './lettrix-editor.module.css';
import { LongText } from './long-text';
import { useBubbleToolbarRoot } from './use-bubble-toolbar-root';
import { useDescriptionLinks } from './use-description-links';
import { type LettrixEditorOptions, useLettrixEditor } from './use-lettrix-editor';

const LettrixEditorBubbleToolbar = lazyComponent(
  async () => (await import('./toolbar/bubble-toolbar')).LettrixEditorBubbleToolbar,
);

interface LettrixEditorProps extends LettrixEditorOptions {
  enabledToolbar?: boolean;
}

/** The toolkit makes an object of every mark and paragraph, and would stop a phone for minutes. */
const LONGEST_EDITED = 50_000;
const MOST_TAGS = 1500;

/**
 * Splitting gives one piece more than there are "<" signs, so 1499 of them pass and 1500 are too
 * many. Closing tags count as well: 750 short paragraphs reach the limit.
 */
const isTooLong = (html = '') => html.length > LONGEST_EDITED || html.split('<').length > MOST_TAGS;

export function LettrixEditor(props: LettrixEditorProps) {
  // The initialiser runs only at the first drawing, so typing past a limit does not swap the
  // editor under the cursor.
  const [isLong, setIsLong] = useState(() => isTooLong(props.value));
  if (!isLong) return <DescriptionEditor {...props} />;
  return <LongText {...props} onLeave={(html) => setIsLong(isTooLong(html))} />;
}

function DescriptionEditor({ enabledToolbar = true, ...options }: LettrixEditorProps) {
  const editor = useLettrixEditor(options);
  const { isDarkTheme } = useIsDarkTheme();
  useDescriptionLinks(editor);
  // Without a toolbar nothing is measured after a key.
  const { outerRootRef, editorContentRef, bubbleToolbarRoot } = useBubbleToolbarRoot(
    enabledToolbar ? editor : null,
  );

  return (
    <div className={styles.root} {...getTestIdProps('lettrix-editor')}>
      <div ref={outerRootRef} className={styles.toolbarRoot} />
      <CustomScrollbar
        noScrollX
        autoHideDelay={SCROLLBAR_AUTO_HIDE_DELAY}
        scrollerProps={{ className: styles.scroller }}
      >
        <div ref={editorContentRef}>
          {editor && enabledToolbar && (
            <LettrixEditorBubbleToolbar editor={editor} bubbleToolbarRoot={bubbleToolbarRoot} />
          )}
          <EditorContent
            editor={editor}
            className={classNames(styles.content, isDarkTheme && styles.dark)}
            {...getTestIdProps('lettrix-editor-content')}
          />
        </div>
      </CustomScrollbar>
    </div>
  );
}
