/*
 * Keeps the visibility of a scrollbar as one of three states. A scroll makes it
 * "temporary-visible", which a timer turns into "hidden"; the pointer or a drag makes it
 * "visible", which no timer ends.
 */
import { useEffect, useRef, useState } from 'react';

export type ScrollbarVisibility = 'visible' | 'temporary-visible' | 'hidden';

/** Shows the scrollbar while it is of use: during a scroll, under the pointer, in a drag. */
export function useScrollbarAutoHide(isAutoHiding: boolean, delayMs = 500) {
  const [visibility, setVisibility] = useState<ScrollbarVisibility>(isAutoHiding ? 'hidden' : 'visible');
  const hold = useRef({ isPointerOver: false, isDragging: false }).current;

  useEffect(() => {
    if (visibility !== 'temporary-visible') return;
    const timer = window.setTimeout(() => setVisibility('hidden'), delayMs);
    return () => window.clearTimeout(timer);
  }, [visibility, delayMs]);

  const showForNow = () => {
    if (!hold.isPointerOver && !hold.isDragging) setVisibility('temporary-visible');
  };
  return {
    visibility,
    onScroll: showForNow,
    onDragStart: () => {
      hold.isDragging = true;
      setVisibility('visible');
    },
    onDragStop: () => {
      hold.isDragging = false;
      // The flag has to be cleared first, or this call would do nothing. A pointer still over the
      // tracker keeps it visible.
      showForNow();
    },
    onPointerEnter: () => {
      hold.isPointerOver = true;
      setVisibility('visible');
    },
    onPointerLeave: () => {
      hold.isPointerOver = false;
      // Does nothing in the middle of a drag, when the pointer often leaves the tracker.
      showForNow();
    },
  };
}
