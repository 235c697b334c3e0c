import { createContext, useContext, useRef } from 'react';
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

/** Keeps the page still under a sheet. Whoever locked it first also releases it. */
export function useScrollLockWhile(enabled = true): void {
  const scroll = useContext(KitScrollContext);
  const latest = useRef(scroll);
  latest.current = scroll;

  useLayoutEffectWhenDom(() => {
    if (!enabled || latest.current.isScrollLock) return;
    latest.current.enableScrollLock();
    return () => latest.current.disableScrollLock();
  }, [enabled]);
}
