import type { ReactNode } from 'react';
import { SAYS_WHY_MS, useIsOffline } from '@/client/network';
import { formatMessage } from '@/foundation/messages';
import type { ButtonProps } from '@/kit';
import { useDelayedTrue } from '@/ui/screen';
import { messages } from '../messages';

interface Waiting {
  loading?: boolean;
  /** Something without which nothing can be saved has not come yet. */
  isDataAwaited?: boolean;
  disabled?: boolean;
  children: ReactNode;
}

/** A button that says what it waits for when that takes long: without a network it may be hours. */
export function useWaitingLook({ loading, isDataAwaited, disabled, children }: Waiting): ButtonProps {
  const isLate = useDelayedTrue(Boolean(loading || isDataAwaited), SAYS_WHY_MS);
  const isOffline = useIsOffline();
  const awaited = isOffline ? messages.networkAwaited : isDataAwaited && messages.dataAwaited;
  const reason = isLate && awaited;
  const look = reason ? ({ mode: 'secondary', appearance: 'neutral', saysWhy: true } as const) : { loading };
  return {
    ...look,
    disabled: disabled || Boolean(reason),
    children: <span aria-live="polite">{reason ? formatMessage(reason) : children}</span>,
  };
}
