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
  /** The last one is active. */
  opened: readonly OpenedDialog<Id>[];
  /** Which has been active last: it is still drawn on its way out. */
  last?: OpenedDialog<Id> | undefined;
}

export function getActiveDialog<Id extends AnyModalId>({
  opened,
}: ModalStackState<Id>): OpenedDialog<Id> | undefined {
  return opened[opened.length - 1];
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
  const state = createStateCell<ModalStackState<Id>>({ opened: [] });
  const getActive = () => getActiveDialog(state.get());

  function show(next: readonly OpenedDialog<Id>[]): void {
    const { opened, last } = state.get();
    if (opened.length === 0 && next.length === 0) return;
    const active = next[next.length - 1];
    active?.props.onShow?.();
    state({ opened: next, last: active ?? last });
  }

  function close(dialog: OpenedDialog<Id> | undefined): void {
    const rest = state.get().opened.filter((other) => other !== dialog);
    if (dialog === getActive()) show(rest);
    else state({ ...state.get(), opened: rest });
  }

  function showModal(id: Id | null, props?: ModalCallbacks | null): () => void {
    if (id === null) {
      show([]);
      return noop;
    }
    const { opened } = state.get();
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
