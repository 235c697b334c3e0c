import type { AlertModalId, AnyModalId, CalendarModalId, ModalCallbacks, ModalId } from '@/client/modals';
import { createStateCell, type StateCell } from '@/client/state';

interface ModalStackState<Id extends AnyModalId> {
  activeModalType: Id | null;
  /** They stay after closing: a dialog is still drawn on its way out. */
  modalPropsStorage: Partial<Record<Id, ModalCallbacks>>;
}

export interface ModalStack<Id extends AnyModalId> {
  state: StateCell<ModalStackState<Id>>;
  showModal: (id: Id | null, props?: ModalCallbacks | null) => void;
  /** Goes back to the dialog that was shown before, if there is one. */
  closeActiveModal: () => void;
  closeAllModals: () => void;
  /** The user has dismissed the dialog: its opener hears of it. */
  handleModalClose: () => void;
}

/** Dialogs that were opened in turn, of which the last one shows. */
export function createModalStack<Id extends AnyModalId>(): ModalStack<Id> {
  const state = createStateCell<ModalStackState<Id>>({ activeModalType: null, modalPropsStorage: {} });
  let history: { modalType: Id; modalProps: ModalCallbacks }[] = [];

  function showModal(modalType: Id | null, props?: ModalCallbacks | null): void {
    props?.onShow?.();
    const { modalPropsStorage } = state.get();
    if (modalType === null) {
      if (history.length === 0) return;
      history = [];
      state({ activeModalType: null, modalPropsStorage });
      return;
    }
    const modalProps = props ?? {};
    const position = history.findIndex((entry) => entry.modalType === modalType);
    history = [...(position < 0 ? history : history.slice(0, position)), { modalType, modalProps }];
    state({
      activeModalType: modalType,
      modalPropsStorage: { ...modalPropsStorage, [modalType]: modalProps },
    });
  }

  function closeActiveModal(): void {
    const previous = history[history.length - 2];
    showModal(previous?.modalType ?? null, previous?.modalProps);
  }

  function handleModalClose(): void {
    history[history.length - 1]?.modalProps.onClose?.();
    closeActiveModal();
  }

  return { state, showModal, closeActiveModal, closeAllModals: () => showModal(null), handleModalClose };
}

/** From the bottom to the top. */
export interface ModalStacks {
  main: ModalStack<ModalId>;
  additional: ModalStack<CalendarModalId>;
  popout: ModalStack<AlertModalId>;
}
