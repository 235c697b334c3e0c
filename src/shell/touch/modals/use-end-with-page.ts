import { useLayoutEffect } from 'react';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import type { AnyModalId } from '@/ui/modals';
import { useStateCell } from '@/ui/state';
import { getActiveDialog, type ModalStack } from './modal-stack';

/** Dismisses the dialogs of a page that is no longer on the screen. Tells whether the active one is of such a page. */
export function useEndWithPage<Id extends AnyModalId>(
  { state }: ModalStack<Id>,
  outlivesPage: boolean,
  dismiss: () => void,
): boolean {
  const active = getActiveDialog(useStateCell(state));
  const shownVisit = useVisit();
  const isStray = active !== undefined && !outlivesPage && active.visit !== shownVisit;
  const end = useLatestCallback(dismiss);
  useLayoutEffect(() => {
    if (isStray) end();
  }, [isStray, end]);
  return isStray;
}
