/*
 * Draws the alert of the popout stack, with its buttons styled by what each action does. The
 * stack's state decides whether the alert is open and what it says; closing it, or going back, is
 * reported to the same stack. An alert whose page has gone is hidden and dismissed.
 */
import { useRef } from 'react';
import { Alert, type AlertActionProps, type AlertProps, Button, ModalRoot } from '@/kit';
import { AlertModalId, CONFIRM_POPUP_TEST_IDS, type ModalProps } from '@/ui/modals';
import { useBackToClose } from '@/ui/native';
import { stopPropagationHandler } from '@/ui/screen';
import { useStateCell } from '@/ui/state';
import { getTestIdProps, onlyInAutotest } from '@/ui/test-attributes';
import { useToastsAbove } from '@/ui/toasts';
import type { ModalStack } from './modal-stack';
import styles from './modals.module.css';
import { useEndWithPage } from './use-end-with-page';

/** Draws the alert, above all dialogs. */
export function PopoutRoot({ stack }: { stack: ModalStack<AlertModalId> }) {
  // Whether the alert is open goes by opened, but its content comes from last. With no last, the
  // header, text and actions are undefined.
  const { opened, last } = useStateCell(stack.state);
  useBackToClose(opened.length > 0, stack.handleModalClose);
  // The alert of a page that was left is already hidden in this render, by isStray below; the
  // callback then clears the stack in a layout effect, before the browser paints.
  const isStray = useEndWithPage(stack, false, () => {
    stack.handleModalClose();
    stack.closeAllModals();
  });
  const { header, text, actions }: ModalProps<AlertModalId> = last?.props ?? {};
  return (
    <ModalRoot
      activeModal={opened.length > 0 && !isStray ? AlertModalId.KESTO_ALERT : null}
      className={styles.root}
      onClick={stopPropagationHandler}
    >
      <AlertBelowToasts
        id={AlertModalId.KESTO_ALERT}
        header={header}
        text={text}
        actions={actions}
        dismissButtonMode="inside"
        dismissButtonTestId={onlyInAutotest(CONFIRM_POPUP_TEST_IDS.dismissButton)}
        renderAction={renderAction}
        onClose={stack.handleModalClose}
        {...getTestIdProps(CONFIRM_POPUP_TEST_IDS.popup)}
      />
    </ModalRoot>
  );
}

function AlertBelowToasts(props: AlertProps) {
  const ref = useRef<HTMLElement>(null);
  useToastsAbove(ref);
  return <Alert {...props} getRootRef={ref} />;
}

/**
 * Cancel wins over isIrreversible: a cancel button is secondary and neutral either way. Any other
 * mode gives a primary button, negative if irreversible and accent if not.
 */
function renderAction({ title, mode, isIrreversible, onClick }: AlertActionProps) {
  const isCancel = mode === 'cancel';
  const submitAppearance = isIrreversible ? 'negative' : 'accent';
  return (
    <Button
      size="l"
      mode={isCancel ? 'secondary' : 'primary'}
      appearance={isCancel ? 'neutral' : submitAppearance}
      onClick={onClick}
      {...getTestIdProps(CONFIRM_POPUP_TEST_IDS.footerButtons[isCancel ? 'cancel' : 'submit'])}
    >
      {title}
    </Button>
  );
}
