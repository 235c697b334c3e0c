/*
 * Draws the inside of one toast: an icon, the text, up to two action buttons and a cross. It holds
 * no state and closes nothing itself; each press goes to a callback from the props, and the caller
 * decides what follows.
 */
import type { ReactNode } from 'react';
import { formatMessage } from '@/foundation/messages';
import { Button, type ButtonProps, breakLongWords, getFloatingLetters, IconButton, Text } from '@/kit';
import { Icon24Cancel } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from './messages';
import styles from './notify-message.module.css';

interface MessageAction {
  text: ReactNode;
  onClick: () => void;
}

interface NotifyMessageProps {
  text?: ReactNode;
  icon?: ReactNode;
  additionalAction?: MessageAction | undefined;
  otherAction?: MessageAction | undefined;
  /**
   * Left out or undefined, it counts as true, so only an explicit false takes the cross away.
   */
  closable?: boolean | undefined;
  onClose: () => void;
  testId?: string | undefined;
}

/**
 * Without an action it draws nothing, so the caller can pass an optional one straight on. The
 * looks are spread before onClick, so they can replace the mode and the class but not the press.
 * The action is called without the click event.
 */
function ActionButton({ does: action, ...looks }: { does: MessageAction | undefined } & ButtonProps) {
  if (!action) return null;
  return (
    <Button mode="link" className={styles.action} {...looks} onClick={() => action.onClick()}>
      <span style={getFloatingLetters()}>{action.text}</span>
    </Button>
  );
}

/**
 * The row of actions appears when at least one is given, so a plain message gets no empty block.
 */
export function NotifyMessage({
  text,
  icon,
  additionalAction,
  otherAction,
  closable = true,
  onClose,
  testId,
}: NotifyMessageProps) {
  return (
    <div className={styles.message} {...getTestIdProps('message-container')}>
      <div className={styles.content} {...getTestIdProps(testId)}>
        {icon && <span className={styles.icon}>{icon}</span>}
        <div className={styles.body}>
          <Text Component="div" className={styles.text} data-test-id="message-text">
            {/* The end of a message, which may be the good news, has to be in sight. */}
            <div style={getFloatingLetters()}>{breakLongWords(text)}</div>
          </Text>
          {(additionalAction || otherAction) && (
            <div className={styles.actions}>
              <ActionButton
                does={additionalAction}
                appearance="accent"
                {...getTestIdProps('message-button')}
              />
              <ActionButton does={otherAction} appearance="negative" />
            </div>
          )}
        </div>
      </div>
      {closable && (
        <IconButton
          label={formatMessage(messages.close)}
          className={styles.cross}
          onClick={onClose}
          {...getTestIdProps('message-cross')}
        >
          <Icon24Cancel width={20} height={20} />
        </IconButton>
      )}
    </div>
  );
}
