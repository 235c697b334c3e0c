import { formatMessage } from '@/foundation/messages';
import { notifyStack } from '@/ui/toasts';
import type { LazyCode } from './lazy-code';
import { messages } from './messages';

const missing = new Set<LazyCode>();

/** One toast for all parts that are missing: what cannot be fetched seldom comes alone. */
export function offerRetry(code: LazyCode): void {
  const isOffered = missing.size > 0;
  missing.add(code);
  if (isOffered) return;
  notifyStack.showError({
    error: formatMessage(messages.notLoaded),
    autohide: false,
    holdsNothing: true,
    onRetryClick: () => {
      for (const part of missing) void part.preload();
    },
    onClose: () => missing.clear(),
  });
}
