import { noop } from '@/foundation/functions';
import { getShownVisit, type Visit } from '@/navigation';
import type { AlertModalId, AnyModalId, CalendarModalId, ModalCallbacks, ModalId } from '@/ui/modals';
import { createStateCell, type StateCell } from '@/ui/state';

export interface OpenedDialog<Id extends AnyModalId> {
  id: Id;
  props: ModalCallbacks;
  /** Of the page on which it was opened. */
  visit: Visit;
}

interface ModalStackState<Id extends AnyModalId> {
  activeModalType: Id | null;
  /** The active one is the last. */
  opened: readonly OpenedDialog<Id>[];
  /** They stay after closing: a dialog is still drawn on its way out. */
  modalPropsStorage: Partial<Record<Id, ModalCallbacks>>;
  /** Of the page on which the last one was opened. */
  visit: Visit;
}

export interface ModalStack<Id extends AnyModalId> {
  state: StateCell<ModalStackState<Id>>;
  /** Gives what closes this dialog, and no other. */
  showModal: (id: Id | null, props?: ModalCallbacks | null) => () => void;
  /** Goes back to the dialog that was shown before, if there is one. */
  closeActiveModal: () => void;
  closeAllModals: () => void;
  /** The user has dismissed the dialog: its opener hears of it. */
  handleModalClose: () => void;
}

/** Dialogs that were opened in turn, of which the last one shows. */
export function createModalStack<Id extends AnyModalId>(): ModalStack<Id> {
  const state = createStateCell<ModalStackState<Id>>({
    activeModalType: null,
    opened: [],
    modalPropsStorage: {},
    visit: getShownVisit(),
  });
  const getOpened = () => state.get().opened;
  const getActive = () => getOpened()[getOpened().length - 1];

  function show(next: readonly OpenedDialog<Id>[]): void {
    if (getOpened().length === 0 && next.length === 0) return;
    const active = next[next.length - 1];
    active?.props.onShow?.();
    const { modalPropsStorage } = state.get();
    if (!active) state({ ...state.get(), opened: next, activeModalType: null });
    else
      state({
        opened: next,
        activeModalType: active.id,
        modalPropsStorage: { ...modalPropsStorage, [active.id]: active.props },
        visit: active.visit,
      });
  }

  function close(dialog: OpenedDialog<Id> | undefined): void {
    const rest = getOpened().filter((other) => other !== dialog);
    if (dialog === getActive()) show(rest);
    else state({ ...state.get(), opened: rest });
  }

  function showModal(id: Id | null, props?: ModalCallbacks | null): () => void {
    if (id === null) {
      show([]);
      return noop;
    }
    const opened = getOpened();
    const dialog = { id, props: props ?? {}, visit: getShownVisit() };
    const position = opened.findIndex((other) => other.id === id);
    show([...(position < 0 ? opened : opened.slice(0, position)), dialog]);
    return () => close(dialog);
  }

  const closeActiveModal = () => close(getActive());

  function handleModalClose(): void {
    getActive()?.props.onClose?.();
    closeActiveModal();
  }

  return { state, showModal, closeActiveModal, closeAllModals: () => show([]), handleModalClose };
}

/** From the bottom to the top. */
export interface ModalStacks {
  main: ModalStack<ModalId>;
  additional: ModalStack<CalendarModalId>;
  popout: ModalStack<AlertModalId>;
}
