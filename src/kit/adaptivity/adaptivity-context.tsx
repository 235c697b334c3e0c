/*
 * Passes size and input traits down the tree, where a nested provider overrides some of them and
 * inherits the others.
 */
import { createContext, type PropsWithChildren, useContext, useMemo } from 'react';
import type { SizeType, ViewHeight, ViewWidth } from './size-rules';

/**
 * A missing field means that no provider has set it, not that the answer is no.
 */
export interface KitAdaptivity {
  sizeX?: SizeType;
  sizeY?: SizeType;
  viewWidth?: ViewWidth;
  viewHeight?: ViewHeight;
  hasPointer?: boolean;
  hasHover?: boolean;
}

export const KitAdaptivityContext = createContext<KitAdaptivity>({});

export const useAdaptivityValues = (): KitAdaptivity => useContext(KitAdaptivityContext);

/** A dialog inside a page sets one value alone and keeps the page's others. */
export function AdaptivityProvider({ children, ...given }: PropsWithChildren<KitAdaptivity>) {
  // False is a value of its own here: hasPointer={false} inside a provider with true gives false,
  // and only null or undefined falls back.
  const enclosing = useAdaptivityValues();
  const sizeX = given.sizeX ?? enclosing.sizeX;
  const sizeY = given.sizeY ?? enclosing.sizeY;
  const viewWidth = given.viewWidth ?? enclosing.viewWidth;
  const viewHeight = given.viewHeight ?? enclosing.viewHeight;
  const hasPointer = given.hasPointer ?? enclosing.hasPointer;
  const hasHover = given.hasHover ?? enclosing.hasHover;
  // Readers of the context are redrawn when one of the six values changes, not on every render of
  // the provider.
  const values = useMemo(
    () => ({ sizeX, sizeY, viewWidth, viewHeight, hasPointer, hasHover }),
    [sizeX, sizeY, viewWidth, viewHeight, hasPointer, hasHover],
  );
  return <KitAdaptivityContext.Provider value={values}>{children}</KitAdaptivityContext.Provider>;
}
