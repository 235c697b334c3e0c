export interface Alignment {
  /** A point of the element and the point of the target that it lies on, each as "t", "c" or "b", then "l", "c" or "r". */
  points: readonly [string, string];
  /** Pixels to the right and down. */
  offset?: readonly [number, number];
}

const SHARES: Record<string, number> = { t: 0, l: 0, c: 0.5, b: 1, r: 1 };

function getPoint({ left, top, width, height }: DOMRect, [vertical = 'c', horizontal = 'c']: string) {
  return { x: left + width * (SHARES[horizontal] ?? 0.5), y: top + height * (SHARES[vertical] ?? 0.5) };
}

/** Drawn, and not wholly beyond the edges of the screen: a promo beside such a target would show to nobody. */
export function isElementVisible(element: Element | null | undefined): element is Element {
  if (!element?.getClientRects().length || getComputedStyle(element).visibility === 'hidden') return false;
  const { top, right, bottom, left } = element.getBoundingClientRect();
  return bottom >= 0 && right >= 0 && top <= window.innerHeight && left <= window.innerWidth;
}

/** Moves an absolutely positioned element to its target, but not over the sides of the screen. */
export function alignElement(
  element: HTMLElement,
  target: Element,
  { points, offset = [0, 0] }: Alignment,
  byTransform: boolean,
): void {
  Object.assign(element.style, { left: '0', top: '0', transform: '' });
  const box = element.getBoundingClientRect();
  const from = getPoint(box, points[0]);
  const to = getPoint(target.getBoundingClientRect(), points[1]);
  const x = Math.round(
    Math.max(-box.left, Math.min(to.x - from.x + offset[0], window.innerWidth - box.right)),
  );
  const y = Math.round(to.y - from.y + offset[1]);
  Object.assign(
    element.style,
    byTransform ? { transform: `translate(${x}px, ${y}px)` } : { left: `${x}px`, top: `${y}px` },
  );
}
