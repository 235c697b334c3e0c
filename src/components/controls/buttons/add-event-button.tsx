/*
 * Draws a button for adding an event, as an icon button inside a styled div.
 */
import type { HTMLAttributes, MouseEventHandler } from 'react';
import { formatMessage } from '@/foundation/messages';
import { classNames, IconButton } from '@/kit';
import { Icon24Add } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './add-event-button.module.css';
import { messages } from './messages';

export interface AddEventButtonProps extends HTMLAttributes<HTMLDivElement> {
  onClick?: MouseEventHandler<HTMLElement>;
  testId?: string;
}

/**
 * The handler and the test id go to the inner button, the other attributes to the div. Left in
 * rest, onClick would sit on the div as well.
 */
export function AddEventButton({ onClick, className, testId, ...rest }: AddEventButtonProps) {
  return (
    <div {...rest} className={classNames(styles.circle, className)}>
      <IconButton
        className={styles.button}
        label={formatMessage(messages.addEvent)}
        onClick={onClick}
        {...getTestIdProps(testId)}
      >
        <Icon24Add className={styles.icon} />
      </IconButton>
    </div>
  );
}
