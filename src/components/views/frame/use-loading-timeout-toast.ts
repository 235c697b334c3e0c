import { useEffect } from 'react';
import { useIsStuck } from '@/client/network';
import { IS_SHOW_DIALOG_TIMEOUT_ENABLE, SHOW_DIALOG_TIMEOUT } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { showNativeToast, ToolbarLevel } from '@/ui/native';
import { selectWindowHeight } from '@/ui/state';
import { useViewStateFromPath } from '@/ui/view-state';
import { messages } from './messages';

export function getLoadingTimeoutText(hasData: boolean): string {
  return formatMessage(hasData ? messages.slowWithEvents : messages.slowWithoutEvents);
}

/**
 * Tells the user that loading takes long. A web view without height is not on the screen and keeps quiet, and so does one
 * that says already what it lacks.
 */
export function useLoadingTimeoutToast(loading: boolean, text: string): void {
  const windowHeight = useGlobalStateSelector(selectWindowHeight);
  const { viewDate } = useViewStateFromPath();
  const isStuck = useIsStuck(loading);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another date is another wait.
  useEffect(() => {
    if (!IS_SHOW_DIALOG_TIMEOUT_ENABLE || windowHeight === 0 || !loading || isStuck) return;
    const timer = setTimeout(() => showNativeToast(ToolbarLevel.parent, text), SHOW_DIALOG_TIMEOUT);
    return () => clearTimeout(timer);
  }, [loading, isStuck, windowHeight, text, viewDate]);
}
