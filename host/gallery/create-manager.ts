/*
 * Builds a modal manager on which only closing the active modal has an effect: requests to show
 * something hand back a no-op, and the other ways to close do nothing.
 */
import { noop } from '@/foundation/functions';
import type { ModalManager } from '@/ui/modals';

/** For a dialog that only ever closes itself. */
export function createManager(closeActiveModal: () => void): ModalManager {
  return {
    activeModalType: null,
    activePopoutType: null,
    containerRef: { current: null },
    showModal: () => noop,
    showPopout: () => noop,
    showAdditionalModal: () => noop,
    closeActiveModal,
    closeAllModals: noop,
    closeActivePopout: noop,
    closeAllPopouts: noop,
    closeActiveAdditionalModal: noop,
  };
}
