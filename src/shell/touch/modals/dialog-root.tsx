import { Activity, type ReactNode, useRef, useState } from 'react';
import { useLatestCallback } from '@/foundation/state/react';
import { ModalCard, ModalPage, ModalRoot } from '@/kit';
import { useVisit, VisitContext } from '@/navigation';
import { type LazyCode, type LazyComponent, useIsLoaded } from '@/shell/lazy';
import { useBackToClose } from '@/ui/native';
import { stopPropagationHandler } from '@/ui/screen';
import { useStateCell } from '@/ui/state';
import { useToastsAbove } from '@/ui/toasts';
import { offerToAskAgain } from './ask-again';
import { type DialogFrame, dialogFrames } from './dialog-frames';
import type { DialogId } from './dialog-props';
import { dialogRegistry } from './dialog-registry';
import { getActiveDialog, type ModalStack, type OpenedDialog } from './modal-stack';
import styles from './modals.module.css';
import { useEndWithPage } from './use-end-with-page';

/**
 * Draws the active dialog of a stack, once its code is there: a frame that came first would jump. Those beneath wait out
 * of sight, with what was typed into them.
 */
export function DialogRoot<Id extends DialogId>({ stack }: { stack: ModalStack<Id> }) {
  const state = useStateCell(stack.state);
  const active = getActiveDialog(state);
  const shownVisit = useVisit();
  const activeFrame = active && dialogFrames[active.id];
  const dismiss = activeFrame?.closesSilently ? stack.closeActiveModal : stack.handleModalClose;
  const dismissAll = () => {
    // Whoever waits for the dialog's answer must learn that none will come.
    dismiss();
    stack.closeAllModals();
  };
  useBackToClose(active !== undefined, dismissAll);
  const isStray = useEndWithPage(stack, Boolean(activeFrame?.outlivesPage), dismissAll);
  const isLoaded = useIsLoaded(
    active && dialogRegistry[active.id],
    useLatestCallback((code: LazyCode) => offerToAskAgain(stack, code)),
  );

  // The last one stays while it goes out, or while the next one is on its way.
  const [drawn, setDrawn] = useState<OpenedDialog<Id>>();
  const { opened } = state;
  const shown = isLoaded ? active : opened.find((dialog) => dialog === drawn);
  if (shown && !isStray && shown !== drawn) setDrawn(shown);
  if (!drawn) return null;

  const beneath = opened.slice(0, Math.max(0, opened.indexOf(drawn)));
  return (
    <ModalRoot
      activeModal={shown && !isStray ? drawn.id : null}
      className={styles.root}
      onClick={stopPropagationHandler}
    >
      <Dialogs id={drawn.id}>
        {[...beneath, drawn].map(({ id, props, visit }) => {
          // The manager's types have held each opener's props against the id that they are stored under.
          const Dialog = dialogRegistry[id] as LazyComponent<object>;
          const frame = dialogFrames[id];
          return (
            <Activity key={id} mode={id === drawn.id ? 'visible' : 'hidden'}>
              <Frame id={id} frame={frame} onClose={dismiss}>
                <VisitContext value={frame.outlivesPage ? shownVisit : visit}>
                  <Dialog {...props} {...(frame.closeProp && { [frame.closeProp]: dismiss })} />
                </VisitContext>
              </Frame>
            </Activity>
          );
        })}
      </Dialogs>
    </ModalRoot>
  );
}

/** What the root knows by the id of the active one. */
function Dialogs({ children }: { id: string; children: ReactNode }) {
  return children;
}

interface FrameProps {
  id: string;
  frame: DialogFrame;
  onClose: () => void;
  children: ReactNode;
}

function Frame({ frame, ...given }: FrameProps) {
  const card = useRef<HTMLElement>(null);
  useToastsAbove(card);
  const { kind, hasDismissButton, size, settlingHeight, isFullHeight, noInnerPadding, preventClose } = frame;
  const common = { ...given, size, noInnerPadding, preventClose, 'aria-label': frame.label };
  if (kind === 'page')
    return <ModalPage {...common} settlingHeight={settlingHeight} hideCloseButton={!hasDismissButton} />;
  return (
    <ModalCard
      {...common}
      getRootRef={card}
      dismissButtonMode={hasDismissButton ? 'inside' : 'none'}
      className={isFullHeight ? styles.fullHeight : undefined}
    />
  );
}
