import { networkStatus, SAYS_WHY_MS } from '@/client/network';
import { FOUNDATION_ENABLED } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { notifyStack } from '@/ui/toasts';
import { messages } from './messages';

/** One for all answers that wait. */
let toastId: number | undefined;

function removeToast(): void {
  notifyStack.removeNotify(toastId);
}

/**
 * Without a network an answer may wait for hours, and its button has no room to say so. Call the result when the answer has
 * ended.
 */
export function tellNetworkAwaited(): () => void {
  const timer = setTimeout(() => {
    // In offline mode the device takes the answer, however long that may take it.
    if (FOUNDATION_ENABLED || networkStatus.isOnline()) return;
    removeToast();
    toastId = notifyStack.showCustom({ text: formatMessage(messages.networkAwaited) });
  }, SAYS_WHY_MS);
  return () => {
    clearTimeout(timer);
    removeToast();
  };
}
