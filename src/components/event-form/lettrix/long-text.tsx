import { useState } from 'react';
import { htmlToText, textToHtml } from '@/client/models';
import { CustomScrollbar, EditOnTap, MultilineInput, SCROLLBAR_AUTO_HIDE_DELAY } from '@/components/controls';
import { HtmlText } from '@/components/form-model';
import { formatMessage } from '@/foundation/messages';
import { classNames } from '@/kit';
import { messages } from '../messages';
import styles from './lettrix-editor.module.css';
import type { LettrixEditorOptions } from './use-lettrix-editor';

const read = (html: string) => ({ html, text: htmlToText(html) });

interface LongTextProps extends LettrixEditorOptions {
  onLeave: (html: string) => void;
}

/** Of a text that no person has written by hand the format is shown, but lost to whoever corrects or shortens it. */
export function LongText({ value = '', isEditable = true, onChange, onFocus, onLeave }: LongTextProps) {
  const [typed, setTyped] = useState<ReturnType<typeof read> | null>(null);
  const label = formatMessage(messages.description);

  if (!typed) {
    return (
      <EditOnTap onEdit={isEditable ? () => setTyped(read(value)) : undefined}>
        <CustomScrollbar
          className={styles.root}
          noScrollX
          autoHideDelay={SCROLLBAR_AUTO_HIDE_DELAY}
          scrollerProps={{ className: styles.scroller, tabIndex: 0, role: 'group', 'aria-label': label }}
        >
          <HtmlText className={classNames(styles.content, styles.longText)} value={value} />
        </CustomScrollbar>
      </EditOnTap>
    );
  }

  // Somebody else has changed it. What is typed here is not read back, since HTML has no blanks at its end.
  if (typed.html !== value) setTyped(read(value));
  const change = (text: string) => {
    const html = textToHtml(text);
    setTyped({ html, text });
    onChange?.(html);
  };
  return (
    <MultilineInput
      autoFocus
      aria-label={label}
      value={typed.text}
      isEditable={isEditable}
      onChange={change}
      onFocus={onFocus}
      onBlur={() => {
        setTyped(null);
        onLeave(typed.html);
      }}
    />
  );
}
