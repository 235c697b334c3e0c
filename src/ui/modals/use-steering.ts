import { useContext } from 'react';
import { noop } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';
import { hasUnsaved } from '@/navigation';
import { AppLogger } from '@/telemetry/logger';
import { setSidebarOpen } from '@/ui/state';
import { showSomethingWrong } from '@/ui/toasts';
import { ModalManagerContext } from './modal-manager';

/**
 * For whatever leads the user away from a page that may hold something unsaved, which is asked about first. `warning` says
 * what becomes of it where it is not simply lost.
 */
export function useSteering(): (go: () => void, stay?: () => void, warning?: string) => void {
  // Not of any page: the question is about whichever shows.
  const modals = useContext(ModalManagerContext);

  return useLatestCallback((go: () => void, stay: () => void = noop, warning?: string) => {
    setSidebarOpen(false);
    if (!hasUnsaved()) {
      go();
      return;
    }
    import('./ask-to-leave')
      .then(({ askToLeave }) => askToLeave(modals, go, stay, warning))
      .catch((error: unknown) => {
        AppLogger.get().error('[useSteering] the question was not asked', { error });
        showSomethingWrong();
        stay();
      });
  });
}
