import { type RefObject, useEffect, useRef } from 'react';
import { listen } from '@/foundation/functions';
import { useLatestCallback, useMemoArg } from '@/foundation/state/react';

type Roots = readonly RefObject<Element | null>[];

export interface OutsideClickOptions {
  onOutsideClick: (event: Event) => void;
  isEnabled?: boolean;
  /** Clicks in these do not count as outside, */
  ignoredRootsRefs?: Roots;
  /** unless they are in one of these as well. */
  forceIncludedRootRefs?: Roots;
  /** Selecting text may end with the pointer outside. */
  isBlockedToHandleClickWithSelectionInsideContainer?: boolean;
  listenEventTypes?: readonly string[];
}

function hasSelectionInside(container: Element): boolean {
  const selection = document.getSelection();
  return selection !== null && !selection.isCollapsed && container.contains(selection.anchorNode);
}

/** Gives the references for the container, and for one more element that belongs to it. */
export function useOutsideClick<
  Container extends Element = HTMLDivElement,
  Included extends Element = HTMLDivElement,
>({
  onOutsideClick,
  isEnabled = true,
  ignoredRootsRefs = [],
  forceIncludedRootRefs = [],
  isBlockedToHandleClickWithSelectionInsideContainer = false,
  listenEventTypes = ['click'],
}: OutsideClickOptions): [
  containerRef: RefObject<Container | null>,
  includedRef: RefObject<Included | null>,
] {
  const containerRef = useRef<Container>(null);
  const includedRef = useRef<Included>(null);
  const types = useMemoArg(listenEventTypes);

  const onEvent = useLatestCallback((event: Event) => {
    const { target } = event;
    const container = containerRef.current;
    if (!isEnabled || !container || !(target instanceof Node)) return;
    const isIn = (roots: Roots) => roots.some((root) => root.current?.contains(target));
    if (isIn([containerRef, includedRef])) return;
    if (isIn(ignoredRootsRefs) && !isIn(forceIncludedRootRefs)) return;
    if (isBlockedToHandleClickWithSelectionInsideContainer && hasSelectionInside(container)) return;
    onOutsideClick(event);
  });

  useEffect(() => listen(document, types, onEvent, { capture: true }), [types, onEvent]);

  return [containerRef, includedRef];
}
