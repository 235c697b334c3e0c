import {
  computePosition,
  type Middleware,
  type MiddlewareData,
  type ReferenceElement,
  type Strategy,
} from '@floating-ui/dom';
import { type RefCallback, type RefObject, useCallback, useMemo, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useLayoutEffectWhenDom } from '../platform/dom';
import { isDeepEqual } from '../platform/use-deep-stable-object';
import type { SidedPlacement } from './placement';

export interface FloatingPositionOptions {
  placement?: SidedPlacement;
  strategy?: Strategy;
  middlewares?: Middleware[];
  /** Runs while both elements are there; gives the function that ends it. */
  whileElementsMounted?: (
    reference: ReferenceElement,
    floating: HTMLElement,
    update: () => void,
  ) => () => void;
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

/** Places one element next to another and draws its owner again when the place changes. */
export function useFloatingPosition({
  placement = 'bottom',
  strategy = 'absolute',
  middlewares,
  whileElementsMounted,
}: FloatingPositionOptions): FloatingPosition & { refs: FloatingRefs } {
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
    const update = () => {
      void computePosition(reference, floating, { placement, strategy, middleware: middlewares }).then(
        ({ x, y, ...rest }) => {
          if (!isCurrent) return;
          const next = { x, y, ...rest };
          // At once, or the element would be seen at its old place for a frame.
          flushSync(() => setPosition((current) => (isDeepEqual(current, next) ? current : next)));
        },
      );
    };
    const stop = whileElementsMounted?.(reference, floating, update);
    if (!stop) update();
    return () => {
      isCurrent = false;
      stop?.();
    };
  }, [reference, floating, placement, strategy, middlewares, whileElementsMounted]);

  const refs = useMemo(
    () => ({ reference: referenceRef, floating: floatingRef, setReference, setFloating }),
    [referenceRef, floatingRef, setReference, setFloating],
  );
  return { ...position, refs };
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
