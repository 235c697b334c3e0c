/*
 * Shows the letter that an event was made from as a form row with one tile, and opens that letter
 * on a click. The click rises from the tile's button to the tile, then to the caller's handler and
 * on to MailAttachesService, whose failed result ends in an error toast.
 */
import { memo } from 'react';
import { FormField, FormFieldText } from '@/components/controls';
import type { InviteMessageRowProps } from '@/components/event-form';
import { formatMessage } from '@/foundation/messages';
import { Icon24Mail } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import { showOpenError } from '../error-toasts';
import { messages } from '../messages';
import { FileAttachView } from '../tiles/file-attach-view';
import styles from '../tiles/tiles.module.css';
import { MailAttachesService } from './mail-attaches-service';

/**
 * The button has no handler of its own: its click, from mouse or keyboard, bubbles up to
 * FileAttachView, which calls onClick.
 */
function MessageAttach({ message, onClick }: InviteMessageRowProps) {
  return (
    <FileAttachView
      Icon={Icon24Mail}
      iconColor="var(--kesto--color_icon_accent)"
      className={styles.letter}
      onClick={onClick}
      testId="message"
    >
      <button type="button" className={styles.texts}>
        <span className={styles.name} {...getTestIdProps('message-subject')}>
          {message.subject}
        </span>{' '}
        <span className={styles.detail} {...getTestIdProps('message-sender')}>
          {message.from}
        </span>
      </button>
    </FileAttachView>
  );
}

export const InviteMessage = memo(function InviteMessage({ message, onClick }: InviteMessageRowProps) {
  const open = () => {
    // The caller hears of the click before the opening is tried, so also when it then fails.
    onClick();
    if (!MailAttachesService.get().openInviteMessage({ message }).ok) showOpenError();
  };
  return (
    <FormField icon={<Icon24Mail />}>
      <FormFieldText>{formatMessage(messages.fromLetter)}</FormFieldText>
      <MessageAttach message={message} onClick={open} />
    </FormField>
  );
});
