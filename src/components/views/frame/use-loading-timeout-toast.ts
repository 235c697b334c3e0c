import { useEffect } from 'react';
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

/** Tells the user that loading takes long. A web view without height is not on the screen and keeps quiet. */
export function useLoadingTimeoutToast(loading: boolean, text: string): void {
  const windowHeight = useGlobalStateSelector(selectWindowHeight);
  const { viewDate } = useViewStateFromPath();

  // biome-ignore lint/correctness/useExhaustiveDependencies: another date is another wait.
  useEffect(() => {
    if (!IS_SHOW_DIALOG_TIMEOUT_ENABLE || windowHeight === 0 || !loading) return;
    const timer = setTimeout(() => showNativeToast(ToolbarLevel.parent, text), SHOW_DIALOG_TIMEOUT);
    return () => clearTimeout(timer);
  }, [loading, windowHeight, text, viewDate]);
}
