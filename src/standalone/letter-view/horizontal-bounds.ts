export interface HorizontalBounds {
  left: number;
  right: number;
  /** The width that the letter may use. */
  remaining: number;
}

/** NaN for a length in another unit. */
export function readPixels(length: string): number {
  return length.indexOf('px') > 0 ? Number.parseFloat(length) : Number.NaN;
}

export function measureBounds(body: HTMLElement): HorizontalBounds {
  const horizontalPadding = readPixels(body.style.paddingLeft) || 0;
  const right = body.offsetWidth - horizontalPadding;
  return { left: horizontalPadding, right, remaining: right - horizontalPadding };
}

/** From an element's left edge to the right bound. */
export function getRoomFrom(left: number, bounds: HorizontalBounds): number {
  return bounds.right - Math.max(left, bounds.left);
}
