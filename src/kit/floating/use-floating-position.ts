import type { Middleware, MiddlewareData, Strategy } from '@floating-ui/dom';
import {
  type CSSProperties,
  type RefCallback,
  type RefObject,
  useCallback,
  useMemo,
  useRef,
  useState,
} from 'react';
import { flushSync } from 'react-dom';
import { useLayoutEffectWhenDom } from '../platform/dom';
import { isDeepEqual } from '../platform/use-deep-stable-object';
import { loadPositioning, type Positioning } from './load-positioning';
import type { SidedPlacement } from './placement';

export interface FloatingPositionOptions {
  placement?: SidedPlacement;
  strategy?: Strategy;
  middlewares?: Middleware[];
  /** Placed anew when either element changes its size, not only on scrolling. */
  elementResize?: boolean;
  /** Placed anew when the reference is scrolled or pushed elsewhere. */
  followsMoves?: boolean;
}

export interface FloatingRefs {
  reference: RefObject<HTMLElement | null>;
  floating: RefObject<HTMLElement | null>;
  setReference: RefCallback<HTMLElement>;
  setFloating: RefCallback<HTMLElement>;
}

export interface FloatingPosition {
  x: number;
  y: number;
  placement: SidedPlacement;
  strategy: Strategy;
  middlewareData: MiddlewareData;
}

/** Unlike `visibility`, this lets the element take the focus. */
const UNSEEN: CSSProperties = { clipPath: 'inset(50%)' };

/** Places one element next to another and draws its owner again when the place changes. */
export function useFloatingPosition({
  placement = 'bottom',
  strategy = 'absolute',
  middlewares,
  elementResize = false,
  followsMoves = true,
}: FloatingPositionOptions): FloatingPosition & { refs: FloatingRefs; waitingStyle?: CSSProperties } {
  const [isWaiting, setIsWaiting] = useState(true);
  const [position, setPosition] = useState<FloatingPosition>({
    x: 0,
    y: 0,
    placement,
    strategy,
    middlewareData: {},
  });
  const [reference, referenceRef, setReference] = useElementState();
  const [floating, floatingRef, setFloating] = useElementState();

  useLayoutEffectWhenDom(() => {
    if (!reference || !floating) return;
    let isCurrent = true;
    let stop: (() => void) | undefined;
    const update = async ({ computePosition }: Positioning) => {
      const next = await computePosition(reference, floating, {
        placement,
        strategy,
        middleware: middlewares,
      });
      if (!isCurrent) return;
      // At once, or the element would be seen at its old place for a frame.
      flushSync(() => {
        setPosition((current) => (isDeepEqual(current, next) ? current : next));
        setIsWaiting(false);
      });
    };
    loadPositioning().then(
      (library) => {
        if (!isCurrent) return;
        stop = library.keepFloatingUpdated(reference, floating, () => void update(library), {
          elementResize,
          ...(!followsMoves && { ancestorScroll: false, layoutShift: false }),
        });
      },
      // A list in the corner of the screen can still be used.
      () => setIsWaiting(false),
    );
    return () => {
      isCurrent = false;
      stop?.();
    };
  }, [reference, floating, placement, strategy, middlewares, elementResize, followsMoves]);

  const refs = useMemo(
    () => ({ reference: referenceRef, floating: floatingRef, setReference, setFloating }),
    [referenceRef, floatingRef, setReference, setFloating],
  );
  return { ...position, refs, waitingStyle: isWaiting ? UNSEEN : undefined };
}

/** As state for the effect that places it, as a reference for event handlers. */
function useElementState() {
  const [element, setElement] = useState<HTMLElement | null>(null);
  const ref = useRef<HTMLElement>(null);
  const set = useCallback((next: HTMLElement | null) => {
    ref.current = next;
    setElement(next);
  }, []);
  return [element, ref, set] as const;
}
