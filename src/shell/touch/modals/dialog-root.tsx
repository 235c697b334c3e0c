import { type ReactNode, useState } from 'react';
import { useBackToClose } from '@/client/native';
import { stopPropagationHandler } from '@/client/screen';
import { useStateCell } from '@/client/state';
import { ModalCard, ModalPage, ModalRoot } from '@/kit';
import { type LazyComponent, useIsLoaded } from '@/shell/lazy';
import { type DialogFrame, dialogFrames } from './dialog-frames';
import type { DialogId } from './dialog-props';
import { dialogRegistry } from './dialog-registry';
import type { ModalStack } from './modal-stack';
import styles from './modals.module.css';

/** Draws the active dialog of a stack, once its code is there: a frame that came first would jump. */
export function DialogRoot<Id extends DialogId>({ stack }: { stack: ModalStack<Id> }) {
  const { activeModalType, modalPropsStorage } = useStateCell(stack.state);
  const isLoaded = useIsLoaded(activeModalType ? dialogRegistry[activeModalType] : undefined);
  const activeId = isLoaded ? activeModalType : null;
  // The last one stays while it goes out.
  const [drawnId, setDrawnId] = useState(activeId);
  if (activeId && activeId !== drawnId) setDrawnId(activeId);

  const dismiss =
    drawnId && dialogFrames[drawnId].closesSilently ? stack.closeActiveModal : stack.handleModalClose;
  useBackToClose(activeModalType !== null, () => {
    // As a dismissal: whoever waits for the dialog's answer must learn that none will come.
    if (activeId) dismiss();
    stack.closeAllModals();
  });

  if (!drawnId) return null;
  // The manager's types have held each opener's props against the id that they are stored under.
  const Dialog = dialogRegistry[drawnId] as LazyComponent<object>;
  const frame = dialogFrames[drawnId];
  return (
    <ModalRoot activeModal={activeId} className={styles.root} onClick={stopPropagationHandler}>
      <Frame key={drawnId} id={drawnId} frame={frame} onClose={dismiss}>
        <Dialog {...(frame.closeProp ? { [frame.closeProp]: dismiss } : modalPropsStorage[drawnId])} />
      </Frame>
    </ModalRoot>
  );
}

interface FrameProps {
  id: string;
  frame: DialogFrame;
  onClose: () => void;
  children: ReactNode;
}

function Frame({ frame, ...given }: FrameProps) {
  const { kind, hasDismissButton, size, settlingHeight, isFullHeight, noInnerPadding, preventClose } = frame;
  const common = { ...given, size, noInnerPadding, preventClose, 'aria-label': frame.label };
  if (kind === 'page')
    return <ModalPage {...common} settlingHeight={settlingHeight} hideCloseButton={!hasDismissButton} />;
  return (
    <ModalCard
      {...common}
      dismissButtonMode={hasDismissButton ? 'inside' : 'none'}
      className={isFullHeight ? styles.fullHeight : undefined}
    />
  );
}
