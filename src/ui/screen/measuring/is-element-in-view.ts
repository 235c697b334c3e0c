/*
 * Tells whether an element lies within a container or, when no container element can be found,
 * within the window. Elements and React refs are both reduced to rectangles in viewport
 * coordinates, so they can be compared directly.
 */
import type { RefObject } from 'react';

type Edges = Pick<DOMRect, 'left' | 'top' | 'right' | 'bottom'>;
type ElementOrRef = Element | RefObject<Element | null> | null | undefined;

interface InViewOptions {
  el: ElementOrRef;
  /** The window, unless given. */
  container?: ElementOrRef;
  onlyHorizontal?: boolean;
  /** Left and top move the container back; right and bottom make it smaller. */
  margin?: Partial<Edges>;
}

function isRectInside(rect: Edges, container: Edges, { x = 0, y = 0 } = {}): boolean {
  return (
    rect.left - x >= container.left &&
    rect.right + x <= container.right &&
    rect.top - y >= container.top &&
    rect.bottom + y <= container.bottom
  );
}

function getRect(source: ElementOrRef): Edges | undefined {
  // A `current` key tells a ref from an element. A ref still empty gives undefined, so such a
  // container falls back to the window.
  const element = source && 'current' in source ? source.current : source;
  return element?.getBoundingClientRect();
}

/**
 * A container from 0 to 100 with left 10 and right 20 becomes -10 to 70: moved by 10, and 20
 * narrower.
 */
function applyMargin(rect: Edges, { left = 0, top = 0, right = 0, bottom = 0 }: Partial<Edges>): Edges {
  return {
    left: rect.left - left,
    top: rect.top - top,
    right: rect.right - left - right,
    bottom: rect.bottom - top - bottom,
  };
}

/**
 * Nothing when there is no element.
 * @public
 */
export function isElementInView({
  el,
  container,
  onlyHorizontal,
  margin = {},
}: InViewOptions): boolean | undefined {
  const rect = getRect(el);
  if (!rect) return undefined;

  const containerRect = getRect(container);
  if (containerRect) {
    const area = applyMargin(containerRect, margin);
    // Horizontally, an overlap or a shared edge is enough here; against the window the whole width
    // must fit.
    return onlyHorizontal ? rect.left <= area.right && rect.right >= area.left : isRectInside(rect, area);
  }
  const right = window.innerWidth || document.documentElement.clientWidth;
  const bottom = window.innerHeight || document.documentElement.clientHeight;
  return onlyHorizontal
    ? rect.left >= 0 && rect.right <= right
    : isRectInside(rect, { left: 0, top: 0, right, bottom });
}
