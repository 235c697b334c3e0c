/*
 * Keeps three stacks of dialogs for the touch shell and hands their show and close functions to
 * the tree below through ModalManagerContext. A call from a screen changes the state of a stack,
 * which this component reads again. The first active dialog makes it ask for the code of
 * ModalRoots, which then draws all three stacks into a container at the end of the body. Until
 * that code is there, the provider itself answers the way back.
 */
import { type PropsWithChildren, useEffect, useMemo, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { isTruthy } from '@/foundation/guards';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { type LazyCode, lazyComponent, useIsLoaded } from '@/shell/lazy';
import { type ModalManager, ModalManagerContext } from '@/ui/modals';
import { useBackToClose } from '@/ui/native';
import { sidebarOpenAtom, useStateCell } from '@/ui/state';
import { offerToAskAgain } from './ask-again';
import { createModalStack, getActiveDialog, type ModalStacks } from './modal-stack';
import styles from './modals.module.css';

const ModalRoots = lazyComponent(async () => (await import('./modal-roots')).ModalRoots);

function createStacks(): ModalStacks {
  return { main: createModalStack(), additional: createModalStack(), popout: createModalStack() };
}

/** Lets every screen below open dialogs and alerts, and draws them. */
export function ModalsProvider({ children }: PropsWithChildren) {
  const [stacks] = useState(createStacks);
  const { main, additional, popout } = stacks;
  const activeDialog = getActiveDialog(useStateCell(main.state));
  const activeAdditional = getActiveDialog(useStateCell(additional.state));
  const activePopout = getActiveDialog(useStateCell(popout.state));
  const active = [activeDialog, activeAdditional, activePopout].filter(isTruthy);
  const activeModalType = activeDialog?.id ?? null;
  const activePopoutType = activePopout?.id ?? null;
  const containerRef = useRef<HTMLDivElement>(null);

  // Most visits open no dialog, and need not load what draws one.
  const hasDialog = active.length > 0;
  // The code is shared, so its callback goes through all three stacks: the dialog that waits for
  // it may be in any of them.
  const isLoaded = useIsLoaded(
    hasDialog ? ModalRoots : undefined,
    useLatestCallback((code: LazyCode) => {
      offerToAskAgain(main, code);
      offerToAskAgain(additional, code);
      offerToAskAgain(popout, code);
    }),
  );
  // Set during the render and never reset, so ModalRoots stays mounted after the last dialog has
  // closed. Without the check of isDrawn the render would repeat without end.
  const [isDrawn, setIsDrawn] = useState(false);
  if (hasDialog && isLoaded && !isDrawn) setIsDrawn(true);

  // Left behind, a dialog whose code is still to come would open over the next page. One of another page ends by itself.
  const shownVisit = useVisit();
  const isAwaitedHere = active.some(({ visit }) => visit === shownVisit);
  // Once the code is loaded this steps aside, since the roots listen for the way back themselves,
  // as PopoutRoot does.
  useBackToClose(isAwaitedHere && !isLoaded, () => {
    popout.handleModalClose();
    additional.closeAllModals();
    main.closeAllModals();
  });
  useEffect(
    () =>
      sidebarOpenAtom.subscribe((isOpen) => {
        if (!isOpen) return;
        popout.handleModalClose();
        main.closeAllModals();
      }),
    [main, popout],
  );

  // The value changes when an active id does. A dialog replaced by another with the same id leaves
  // the object as it was, and its readers are not drawn again on that account.
  const manager = useMemo<ModalManager>(
    () => ({
      containerRef,
      activeModalType,
      showModal: main.showModal,
      closeActiveModal: main.closeActiveModal,
      closeAllModals: main.closeAllModals,
      activePopoutType,
      showPopout: (id, props) => {
        // All alerts share an id. Whoever asks what is shown now must learn that no answer will come.
        popout.handleModalClose();
        return popout.showModal(id, props);
      },
      closeActivePopout: popout.closeActiveModal,
      closeAllPopouts: popout.closeAllModals,
      showAdditionalModal: additional.showModal,
      closeActiveAdditionalModal: additional.closeActiveModal,
    }),
    [main, additional, popout, activeModalType, activePopoutType],
  );

  // The container is there even while empty, so containerRef has an element before the first
  // dialog. A portal keeps its place in the React tree, so dialogs can read the manager too.
  return (
    <ModalManagerContext.Provider value={manager}>
      {children}
      {createPortal(
        <div ref={containerRef} className={styles.container}>
          {isDrawn && <ModalRoots stacks={stacks} />}
        </div>,
        document.body,
      )}
    </ModalManagerContext.Provider>
  );
}
