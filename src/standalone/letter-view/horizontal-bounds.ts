export interface HorizontalBounds {
  left: number;
  right: number;
  /** The width that the letter may use. */
  remaining: number;
}

export function measureBounds(body: HTMLElement): HorizontalBounds {
  const { paddingLeft } = body.style;
  const horizontalPadding = (paddingLeft.indexOf('px') > 0 && Number.parseFloat(paddingLeft)) || 0;
  const right = body.offsetWidth - horizontalPadding;
  return { left: horizontalPadding, right, remaining: right - horizontalPadding };
}

export function sticksOut({ left, right }: DOMRect, bounds: HorizontalBounds): boolean {
  return right > bounds.right || left < bounds.left;
}

/** Nothing can be read in less. What begins further to the side is scrolled to, with the whole letter. */
export const LEAST_SHARE = 0.3;
