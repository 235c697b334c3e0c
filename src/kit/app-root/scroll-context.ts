/*
 * Shares the scroll functions through a context and holds a lock while a component is mounted and
 * enabled. Without a provider the defaults do nothing.
 */
import { createContext, useContext } from 'react';
import { useLayoutEffectWhenDom } from '../platform/dom';

export interface KitScroll {
  getScroll: () => { x: number; y: number };
  scrollTo: (x?: number, y?: number) => void;
  isScrollLock: boolean;
  enableScrollLock: () => void;
  disableScrollLock: () => void;
}

const nothing = () => {};

export const KitScrollContext = createContext<KitScroll>({
  getScroll: () => ({ x: 0, y: 0 }),
  scrollTo: nothing,
  isScrollLock: false,
  enableScrollLock: nothing,
  disableScrollLock: nothing,
});

/** Keeps the page still under a sheet. */
export function useScrollLockWhile(enabled = true): void {
  // Only the two functions are dependencies: the context value changes with each lock, and
  // depending on it would release and lock again.
  const { enableScrollLock, disableScrollLock } = useContext(KitScrollContext);
  useLayoutEffectWhenDom(() => {
    if (!enabled) return;
    enableScrollLock();
    return disableScrollLock;
  }, [enabled, enableScrollLock, disableScrollLock]);
}
