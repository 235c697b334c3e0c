/*
 * Turns a toast from the state into the props of NotifyMessage. All its buttons go through
 * closeAfter, so whichever is pressed first closes the toast and the rest then do nothing.
 */
import { useRef } from 'react';
import { formatMessage } from '@/foundation/messages';
import { Icon24CheckCircleOn, Icon24Error } from '@/kit/icons';
import type { Toast, ToastAction } from '@/ui/state';
import { notifyStack } from '@/ui/toasts';
import { messages } from './messages';
import { NotifyMessage } from './notify-message';
import styles from './notify-stack.module.css';

/** What each type of toast shows of the data that it was asked for with. */
export function ToastMessage({ toast }: { toast: Toast }) {
  const isClosed = useRef(false);
  // A closed toast stays under the finger until it has faded, and a second tap must not repeat a request.
  const closeAfter = (action?: () => void) => {
    if (isClosed.current) return;
    // Set before the callbacks run, so that a press they cause cannot come in again. The action
    // goes first, then onClose, then the removal.
    isClosed.current = true;
    action?.();
    toast.data.onClose?.();
    notifyStack.removeNotify(toast.id);
  };
  // An absent action stays undefined, and then no button is drawn for it.
  const closing = (action: ToastAction | undefined) =>
    action && { ...action, onClick: () => closeAfter(action.onClick) };
  const { closable, testId, additionalAction } = toast.data;
  const common = {
    closable,
    testId,
    additionalAction: closing(additionalAction),
    onClose: () => closeAfter(),
  };

  switch (toast.type) {
    case 'success': {
      const icon = <Icon24CheckCircleOn className={styles.positive} />;
      return <NotifyMessage {...common} text={toast.data.comment} icon={icon} />;
    }
    case 'error': {
      // Unless withButton is false, the retry button takes the place of additionalAction. It shows
      // without onRetryClick too, and then only closes the toast.
      const { error, onRetryClick, withButton = true, otherAction } = toast.data;
      const retry = { text: formatMessage(messages.retry), onClick: () => closeAfter(onRetryClick) };
      const icon = <Icon24Error className={styles.negative} />;
      return (
        <NotifyMessage
          {...common}
          text={error}
          icon={icon}
          additionalAction={withButton ? retry : common.additionalAction}
          otherAction={closing(otherAction)}
        />
      );
    }
    case 'custom':
      return <NotifyMessage {...common} text={toast.data.text} icon={toast.data.icon} />;
    default:
      return null;
  }
}
