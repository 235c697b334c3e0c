/*
 * Draws the dialog that asks for a comment and hands it to `handleSubmit`. The typed text lives in
 * the popup's own state, while loading and errors come from the opener, who thereby decides when
 * the button waits or is blocked.
 */
import { type ReactNode, useState } from 'react';
import { FormField, Input } from '@/components/controls';
import { useWaitingLook } from '@/components/event-form';
import { IS_TOUCH } from '@/config/constants';
import { toShownLine } from '@/foundation/text';
import { Button, ModalFoot } from '@/kit';
import { Icon24Message } from '@/kit/icons';
import { AppText, AppTitle } from '@/ui/elements';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './range-dialogs.module.css';

/**
 * Applied at the press, not while typing: of 1,200 characters the first 1,000 are handed on, and a
 * shorter comment goes whole.
 */
const COMMENT_MAX_LENGTH = 1000;

interface CommentPopupProps {
  commentTypeText: string;
  /** The event's title, where the action cannot be taken back. */
  subject?: string | undefined;
  commentPlaceholder: string;
  commentAcceptButtonText: string;
  /** Stands between the heading and the comment. */
  children?: ReactNode;
  /**
   * With the input hidden the comment stays as it began, and `handleSubmit` gets an empty string.
   */
  hideComment?: boolean;
  /**
   * A comment is not required, so the handler has to cope with an empty one.
   */
  handleSubmit: (comment: string) => void;
  isLoading?: boolean;
  /** Why the action cannot be taken. */
  error?: ReactNode;
}

/** Asks for the reason of an action on an event. */
export function CommentPopup({
  commentTypeText,
  subject,
  commentPlaceholder,
  commentAcceptButtonText,
  children,
  hideComment = false,
  handleSubmit,
  isLoading = false,
  error,
}: CommentPopupProps) {
  const [comment, setComment] = useState('');
  // The label goes in here because the button gets its content from the look. An error asks for a
  // disabled button even when nothing is loading. The result is spread after the button's fixed
  // props, so it wins where both set the same one.
  const waitingLook = useWaitingLook({
    loading: isLoading,
    disabled: isLoading || Boolean(error),
    children: <AppText weight="1">{commentAcceptButtonText}</AppText>,
  });

  return (
    <div className={styles.popup} {...getTestIdProps('popup-container')}>
      <AppTitle level="1" Component="h2" className={styles.heading} {...getTestIdProps('popup-comment-text')}>
        {commentTypeText}
      </AppTitle>
      {subject && (
        <AppText secondary Component="p" className={styles.subject}>
          {toShownLine(subject)}
        </AppText>
      )}
      {children}
      {!hideComment && (
        <FormField icon={<Icon24Message />}>
          <Input
            autoFocus
            value={comment}
            placeholder={commentPlaceholder}
            onChange={setComment}
            testId="popup-comment"
          />
        </FormField>
      )}
      {error}
      <ModalFoot className={styles.actions}>
        <Button
          size="l"
          appearance="accent"
          stretched={IS_TOUCH}
          onClick={() => handleSubmit(comment.slice(0, COMMENT_MAX_LENGTH))}
          {...waitingLook}
          {...getTestIdProps('popup-confirm-button')}
        />
      </ModalFoot>
    </div>
  );
}
