/*
 * Draws the root element of the kit and gives what is inside it two contexts: one with the root
 * elements, the mode and the keyboard state, the other with scrolling and the scroll lock. The
 * portal element is made in an effect, so its ref is still null during the first render.
 */
import { type HTMLAttributes, type Ref, useCallback, useMemo, useRef, useState } from 'react';
import { classNames } from '../element/class-names';
import { useCombinedRef } from '../element/use-combined-ref';
import { useLayoutEffectWhenDom } from '../platform/dom';
import { type KitAppRoot, KitAppRootContext } from './app-root-context';
import { type KitScroll, KitScrollContext } from './scroll-context';
import { useKeyboardInput } from './use-keyboard-input';
import './app-root.css';

export interface AppRootProps extends HTMLAttributes<HTMLDivElement> {
  mode?: KitAppRoot['mode'];
  disablePortal?: boolean;
  getRootRef?: Ref<HTMLDivElement>;
}

export function AppRoot({
  mode = 'full',
  disablePortal = false,
  className,
  getRootRef,
  children,
  ...rest
}: AppRootProps) {
  const appRoot = useRef<HTMLDivElement>(null);
  const portalRoot = usePortalRoot();
  const keyboardInput = useKeyboardInput();
  const scroll = useScrollController();
  const rootRef = useCombinedRef(appRoot, getRootRef);

  // Keeps the identity of the value while its inputs are equal; a new object on each render would
  // make every consumer render again. `appRoot` is a ref with a fixed identity, so it needs no
  // place among the dependencies.
  const context = useMemo<KitAppRoot>(
    () => ({ appRoot, portalRoot, mode, embedded: mode === 'embedded', keyboardInput, disablePortal }),
    [portalRoot, mode, keyboardInput, disablePortal],
  );

  return (
    <KitAppRootContext.Provider value={context}>
      <KitScrollContext.Provider value={scroll}>
        <div
          {...rest}
          ref={rootRef}
          className={classNames('kestoAppRoot', `kestoAppRoot--mode-${mode}`, className)}
        >
          {children}
        </div>
      </KitScrollContext.Provider>
    </KitAppRootContext.Provider>
  );
}

/** At the end of the body, so that popups of a dialog, which lives there too, are drawn over it. */
function usePortalRoot() {
  const portalRoot = useRef<HTMLElement | null>(null);
  useLayoutEffectWhenDom(() => {
    const element = document.createElement('div');
    element.className = 'kestoAppRoot__portalRoot';
    document.body.append(element);
    portalRoot.current = element;
    return () => {
      element.remove();
      portalRoot.current = null;
    };
  }, []);
  return portalRoot;
}

/** Sheets and dialogs pile up and take each other's place: the page moves again when the last one has gone. */
function useScrollController(): KitScroll {
  const [isScrollLock, setIsScrollLock] = useState(false);
  // A mutable object, not state: when several locks are taken in one commit, each call has to see
  // the count that the last one left.
  const locks = useRef({ count: 0, overflowBefore: '' }).current;

  const enableScrollLock = useCallback(() => {
    locks.count += 1;
    // Only the first lock saves the old overflow; a second would save 'hidden', and the page would
    // stay still for good.
    if (locks.count > 1) return;
    locks.overflowBefore = document.body.style.overflow;
    document.body.style.overflow = 'hidden';
    setIsScrollLock(true);
  }, [locks]);
  const disableScrollLock = useCallback(() => {
    // Ignores a release without a lock. At -1, two later locks would bring the count to 1, and the
    // second would save 'hidden' as the old value.
    if (locks.count === 0) return;
    locks.count -= 1;
    if (locks.count > 0) return;
    document.body.style.overflow = locks.overflowBefore;
    setIsScrollLock(false);
  }, [locks]);

  return useMemo(
    () => ({
      getScroll: () => ({ x: window.pageXOffset, y: window.pageYOffset }),
      scrollTo: (x = 0, y = 0) => window.scrollTo(x, y),
      isScrollLock,
      enableScrollLock,
      disableScrollLock,
    }),
    [isScrollLock, enableScrollLock, disableScrollLock],
  );
}
