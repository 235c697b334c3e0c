/*
 * Asks for the address of a link and hands it to the hook that makes the link. The popover has no
 * button of its own: it is opened from outside and placed by an anchor class. Enter and the save
 * button take the same path, and success closes the popover, which in turn clears the field.
 */
import type { Editor } from '@tiptap/core';
import { type KeyboardEvent, useEffect } from 'react';
import { Input } from '@/components/controls';
import { formatMessage } from '@/foundation/messages';
import { Button, classNames } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from './messages';
import styles from './toolbar.module.css';
import { LettrixEditorToolbarPopover, type PopoverShown } from './toolbar-popover';
import { useCreateLink } from './use-create-link';

interface CreateLinkPopoverProps extends Pick<PopoverShown, 'shown' | 'setShown'> {
  editor: Editor;
}

export function LettrixEditorCreateLinkPopover({ editor, shown, setShown }: CreateLinkPopoverProps) {
  const { link, isError, onChange, onSave, reset } = useCreateLink({
    editor,
    onSuccess: () => setShown(false),
  });
  // Clearing hangs on the shown state and not on saving, so a popover closed without saving also
  // opens empty next time. It runs once at the first drawing too, if the popover starts closed.
  useEffect(() => {
    if (!shown) reset();
  }, [shown, reset]);

  const saveOnEnter = (event: KeyboardEvent) => {
    if (event.key !== 'Enter') return;
    // It would save the form around the editor.
    event.preventDefault();
    // The popover is not closed here; that waits for onSuccess, so a refused address stays in the
    // field to be corrected.
    onSave();
  };
  const placeholder = formatMessage(messages.linkPlaceholder);

  return (
    <LettrixEditorToolbarPopover
      shown={shown}
      setShown={setShown}
      tooltip={formatMessage(messages.createLink)}
      anchorClassName={styles.linkAnchor}
      content={
        <div className={styles.link}>
          <Input
            value={link}
            inputMode="url"
            autoCapitalize="off"
            placeholder={placeholder}
            aria-label={placeholder}
            aria-invalid={isError}
            className={classNames(styles.linkInput, isError && styles.invalid)}
            onChange={onChange}
            onKeyDown={saveOnEnter}
            testId="create-link-input"
          />
          <Button
            size="l"
            type="button"
            mode="primary"
            appearance="accent-invariable"
            onClick={onSave}
            {...getTestIdProps('save-link-button')}
          >
            {formatMessage(messages.save)}
          </Button>
        </div>
      }
    />
  );
}
