import { useEffect } from 'react';
import { listen } from '@/foundation/functions';
import { ESCAPE_KEYS } from '@/ui/screen';
import { DialogRoot } from './dialog-root';
import type { ModalStacks } from './modal-stack';
import { PopoutRoot } from './popout-root';

export function ModalRoots({ stacks }: { stacks: ModalStacks }) {
  useEscapeForCalendarDialogs(stacks);
  return (
    <>
      <DialogRoot stack={stacks.main} />
      <DialogRoot stack={stacks.additional} />
      <PopoutRoot stack={stacks.popout} />
    </>
  );
}

/** The frames of these dialogs have `preventClose`, so that no stray tap loses a form; it turns off the key as well. */
function useEscapeForCalendarDialogs({ main, additional, popout }: ModalStacks): void {
  useEffect(() => {
    const close = ({ key }: KeyboardEvent) => {
      const isAnyOther = [main, popout].some(({ state }) => state.get().opened.length > 0);
      if (ESCAPE_KEYS.includes(key) && !isAnyOther) additional.handleModalClose();
    };
    return listen(document, 'keydown', close, { capture: true });
  }, [main, additional, popout]);
}
