/*
 * Shares one flag for an open sidebar, false at first, through a setter and a hook.
 */
import { createStateCell, useStateCell } from './state-cell';

export const sidebarOpenAtom = createStateCell(false);

export function setSidebarOpen(isOpen: boolean): void {
  sidebarOpenAtom(isOpen);
}

export function useIsSidebarOpen(): boolean {
  return useStateCell(sidebarOpenAtom);
}
