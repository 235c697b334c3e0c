import { type ReactNode, type RefObject, useContext, useState } from 'react';
import { createPortal } from 'react-dom';
import { KitAppRootContext } from '../app-root/app-root-context';
import { AppearanceScope } from '../platform/appearance-scope';
import { isElementReference, useLayoutEffectWhenDom } from '../platform/dom';
import { useConfigProvider } from '../platform/kit-config';

export type UsePortal = boolean | HTMLElement | RefObject<HTMLElement | null>;

export interface KitPortalProps {
  children?: ReactNode;
  /** An element to draw into, or whether to use the app root's. */
  usePortal?: UsePortal;
}

/** Draws floating content where no ancestor can cut it off. */
export function KitPortal({ children, usePortal }: KitPortalProps) {
  const { portalRoot, mode, disablePortal } = useContext(KitAppRootContext);
  const { appearance = 'light' } = useConfigProvider();
  // The app root fills its references only while the page is first put together.
  const [hasAppeared, setHasAppeared] = useState(false);
  useLayoutEffectWhenDom(() => setHasAppeared(true), []);
  if (!hasAppeared) return null;

  const hasOwnTarget = usePortal !== undefined && typeof usePortal !== 'boolean';
  const target = hasOwnTarget
    ? isElementReference(usePortal)
      ? usePortal.current
      : usePortal
    : portalRoot.current;
  const isOff =
    !hasOwnTarget &&
    (usePortal === undefined ? disablePortal || mode === 'full' : !usePortal || disablePortal);

  if (!target || isOff) return children;
  return createPortal(<AppearanceScope value={appearance}>{children}</AppearanceScope>, target);
}
