import { createContext, type RefObject, useContext } from 'react';
import type { AlertModalId, AnyModalId, CalendarModalId, ModalId } from './modal-ids';
import type { ModalProps } from './modal-props';

/** Null for the id closes the whole stack. */
type ShowModal<Ids extends AnyModalId> = <Id extends Ids>(
  id: Id | null,
  props?: ModalProps<Id> | null,
) => void;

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

/** Null outside the shell's provider. */
export function useModalManager(): ModalManager | null {
  return useContext(ModalManagerContext);
}
