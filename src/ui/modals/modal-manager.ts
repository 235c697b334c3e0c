import { createContext, type RefObject, useContext, useMemo } from 'react';
import { noop } from '@/foundation/functions';
import { useVisit } from '@/navigation';
import type { AlertModalId, AnyModalId, CalendarModalId, ModalId } from './modal-ids';
import type { ModalProps } from './modal-props';

/** Null for the id closes the whole stack. Gives what closes this dialog, and no other. */
type ShowModal<Ids extends AnyModalId> = <Id extends Ids>(
  id: Id | null,
  props?: ModalProps<Id> | null,
) => () => void;

/** The three stacks of dialogs. Closing the active one goes back to the one that was shown before it. */
export interface ModalManager {
  /** The element that holds all dialogs. */
  containerRef: RefObject<HTMLDivElement | null>;
  activeModalType: ModalId | null;
  showModal: ShowModal<ModalId>;
  closeActiveModal: () => void;
  closeAllModals: () => void;
  activePopoutType: AlertModalId | null;
  showPopout: ShowModal<AlertModalId>;
  closeActivePopout: () => void;
  closeAllPopouts: () => void;
  showAdditionalModal: ShowModal<CalendarModalId>;
  closeActiveAdditionalModal: () => void;
}

export const ModalManagerContext = createContext<ModalManager | null>(null);

/** Null outside the shell's provider. A page that is not on the screen any more opens and closes nothing. */
export function useModalManager(): ModalManager | null {
  const manager = useContext(ModalManagerContext);
  const visit = useVisit();
  return useMemo(() => {
    if (!manager) return null;
    const whileShown = (act: () => void) => () => {
      if (visit.isShown()) act();
    };
    return {
      ...manager,
      showModal: (id, props) => (visit.isShown() ? manager.showModal(id, props) : noop),
      closeActiveModal: whileShown(manager.closeActiveModal),
      closeAllModals: whileShown(manager.closeAllModals),
      showPopout: (id, props) => (visit.isShown() ? manager.showPopout(id, props) : noop),
      closeActivePopout: whileShown(manager.closeActivePopout),
      closeAllPopouts: whileShown(manager.closeAllPopouts),
      showAdditionalModal: (id, props) => (visit.isShown() ? manager.showAdditionalModal(id, props) : noop),
      closeActiveAdditionalModal: whileShown(manager.closeActiveAdditionalModal),
    };
  }, [manager, visit]);
}
