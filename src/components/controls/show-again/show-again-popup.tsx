/*
 * Shows a question with a checkbox for not asking again, and stores the tick only on confirmation.
 * After mounting, the box takes over the choice stored under the key; from then on clicks change
 * local state alone. Confirming writes the choice, reports it and then calls onConfirm, while
 * cancelling leaves the storage as it was.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { noop } from '@/foundation/functions';
import { formatMessage } from '@/foundation/messages';
import { getGlobalVexorSync } from '@/foundation/page';
import { Button, ButtonGroup, Checkbox, ModalFoot, Title } from '@/kit';
import { SecondaryButton } from '@/ui/elements';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from './messages';
import { setDoNotShowAgain, shouldShowAgain } from './show-again-choice';
import styles from './show-again-popup.module.css';

export interface ShowAgainProps {
  /** The choice is remembered under it. */
  uniqueKey: string;
  title?: string;
  content?: ReactNode;
  confirmText?: string;
  cancelText?: string;
  onShow?: () => void;
  /**
   * Called once the attempt to store the choice has ended, whether or not it succeeded.
   */
  onConfirm?: () => void;
  onCancel?: () => void;
}

/**
 * Adds this popup's id and props to the modals' own interface by declaration merging.
 */
declare module '@/ui/modals' {
  interface ModalPropsById {
    show_again_popup: ShowAgainProps;
  }
}

/** A question that can be switched off for good. Its opener closes it. */
export function ShowAgainPopup({
  uniqueKey,
  title = formatMessage(messages.title),
  content,
  confirmText = formatMessage(messages.confirm),
  cancelText = formatMessage(messages.cancel),
  onShow,
  onConfirm,
  onCancel,
}: ShowAgainProps) {
  // Ticked until the storage answers, and it stays so if reading fails. With nothing stored,
  // shouldShowAgain gives true and the box is cleared.
  const [isChecked, setIsChecked] = useState(true);
  const testId = `show-again-${uniqueKey}`;

  // The void keeps onShow's result from being taken for an effect cleanup. A new function in
  // onShow runs the effect again, so callers should pass a stable one.
  useEffect(() => void onShow?.(), [onShow]);
  useEffect(() => {
    shouldShowAgain(uniqueKey).then((isShown) => setIsChecked(!isShown), noop);
  }, [uniqueKey]);

  async function confirm(): Promise<void> {
    // A choice that cannot be stored only means that the question comes again.
    await setDoNotShowAgain(uniqueKey, isChecked).catch(noop);
    // The optional call lets confirming go on when there is no such global object.
    getGlobalVexorSync()?.send('print_continue', { dwh: { show: isChecked } });
    onConfirm?.();
  }

  return (
    <div className={styles.popup} {...getTestIdProps(testId)}>
      <Title level="1" Component="h2" className={styles.title}>
        {title}
      </Title>
      {content && <div>{content}</div>}
      <Checkbox
        className={styles.choice}
        checked={isChecked}
        onChange={({ target }) => setIsChecked(target.checked)}
        {...getTestIdProps(`${testId}-checkbox`)}
      >
        {formatMessage(messages.doNotShow)}
      </Checkbox>
      <ModalFoot>
        <ButtonGroup stretched gap="s">
          <Button size="m" onClick={() => void confirm()} {...getTestIdProps(`${testId}-confirm`)}>
            {confirmText}
          </Button>
          <SecondaryButton size="m" onClick={onCancel} {...getTestIdProps(`${testId}-cancel`)}>
            {cancelText}
          </SecondaryButton>
        </ButtonGroup>
      </ModalFoot>
    </div>
  );
}
