import { useEffect } from 'react';
import { ESCAPE_KEYS } from '@/client/screen';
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

/** Their frames let no stray tap lose a form, and so do not listen to the key either. */
function useEscapeForCalendarDialogs({ main, additional, popout }: ModalStacks): void {
  useEffect(() => {
    const close = ({ key }: KeyboardEvent) => {
      if (
        !ESCAPE_KEYS.includes(key) ||
        main.state.get().activeModalType ||
        popout.state.get().activeModalType
      )
        return;
      if (additional.state.get().activeModalType) additional.handleModalClose();
    };
    document.addEventListener('keydown', close, true);
    return () => document.removeEventListener('keydown', close, true);
  }, [main, additional, popout]);
}
