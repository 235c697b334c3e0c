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
    isClosed.current = true;
    action?.();
    toast.data.onClose?.();
    notifyStack.removeNotify(toast.id);
  };
  const closing = (action: ToastAction | undefined) =>
    action && { ...action, onClick: () => closeAfter(action.onClick) };
  const common = { closable: toast.data.closable, testId: toast.data.testId, onClose: () => closeAfter() };

  switch (toast.type) {
    case 'success': {
      const { comment, additionalAction } = toast.data;
      const icon = <Icon24CheckCircleOn className={styles.positive} />;
      return (
        <NotifyMessage {...common} text={comment} icon={icon} additionalAction={closing(additionalAction)} />
      );
    }
    case 'error': {
      const { error, onRetryClick, withButton = true, otherAction } = toast.data;
      const retry = { text: formatMessage(messages.retry), onClick: () => closeAfter(onRetryClick) };
      const icon = <Icon24Error className={styles.negative} />;
      return (
        <NotifyMessage
          {...common}
          text={error}
          icon={icon}
          additionalAction={withButton ? retry : undefined}
          otherAction={closing(otherAction)}
        />
      );
    }
    case 'custom': {
      const { text, icon, additionalAction } = toast.data;
      return (
        <NotifyMessage {...common} text={text} icon={icon} additionalAction={closing(additionalAction)} />
      );
    }
    default:
      return null;
  }
}
