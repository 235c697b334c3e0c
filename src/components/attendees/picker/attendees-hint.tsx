/*
 * Shows up to two links under the picker: one opens the full selection, the other the input for
 * inviting. Each passes its target state to moveTo, and the owner makes the switch. A missing or
 * empty moreText leaves out the first link.
 */
import { memo } from 'react';
import { formatMessage } from '@/foundation/messages';
import { Button, ButtonGroup } from '@/kit';
import { stopPropagationHandler, withStopPropagation } from '@/ui/screen';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import type { AttendeesSelectState } from './attendees-select-props';
import styles from './picker.module.css';

interface AttendeesHintProps {
  /** Tells of those whom the collapsed list leaves out. */
  moreText?: string;
  canInvite?: boolean;
  moveTo: (state: AttendeesSelectState) => void;
}

/** The keyboard does without these links: Enter on the picker does the same. */
export const AttendeesHint = memo(function AttendeesHint({
  moreText,
  canInvite,
  moveTo,
}: AttendeesHintProps) {
  // Focus and click events are stopped here, so that the picker around the link doesn't react to
  // them as well and only moveTo decides the next state.
  const renderLink = (text: string, testId: string, state: AttendeesSelectState) => (
    <Button
      Component="div"
      role="button"
      size="l"
      mode="link"
      appearance="accent-invariable"
      tabIndex={-1}
      onFocus={stopPropagationHandler}
      onClick={withStopPropagation(() => moveTo(state))}
      {...getTestIdProps(testId)}
    >
      {text}
    </Button>
  );

  return (
    <ButtonGroup mode="horizontal" gap="none" className={styles.hint}>
      {moreText && renderLink(moreText, 'attendees-hint', 'selected')}
      {canInvite && renderLink(formatMessage(messages.add), 'attendees-invite', 'inviteFocused')}
    </ButtonGroup>
  );
});
