export interface Point {
  x: number;
  y: number;
}

export interface Size {
  width: number;
  height: number;
}

export interface Sides {
  top: number;
  right: number;
  bottom: number;
  left: number;
}

/** One for all sides, [vertical, horizontal], or [top, right, bottom, left]. */
export type Margin = number | readonly [number, number] | readonly [number, number, number, number];

export interface Layout {
  tooltip: Size;
  viewport: Size;
  /** How far the page is scrolled. */
  scroll: Point;
  /** Between the tooltip and its target. */
  gap: Sides;
  /** Between the tooltip and the edges of the viewport. */
  edge: Sides;
}

export function toSides(margin: Margin): Sides {
  if (typeof margin === 'number') return toSides([margin, margin]);
  const [top, right, bottom = top, left = right] = margin;
  return { top, right, bottom, left };
}

/** In the viewport's coordinates; nothing for a type that is not one of the four sides. */
export function placeBeside(type: string, target: Sides, layout: Layout): Point | undefined {
  const { tooltip, viewport, gap, edge } = layout;
  const centred = (target.left + target.right - tooltip.width) / 2;
  const x = centred > edge.left ? Math.min(centred, viewport.width - tooltip.width - edge.right) : edge.left;
  const y = (target.top + target.bottom - tooltip.height) / 2;
  const above = target.top - tooltip.height - gap.top;
  const below = target.bottom + gap.bottom;
  switch (type) {
    case 'bottom':
      return { x, y: below + tooltip.height < viewport.height - edge.bottom ? below : above };
    case 'top':
      // It stays above only with room for its height once more.
      return { x, y: above - tooltip.height > edge.top ? above : below };
    case 'right':
      return { x: target.right + gap.right, y };
    case 'left':
      return { x: target.left - tooltip.width - gap.left, y };
    default:
      return undefined;
  }
}

/** The place in the page's coordinates, or nothing where there is no room. `container` and `mouse` are in the viewport's. */
export function placeOnPage(
  place: Point,
  container: Sides | undefined,
  mouse: Point,
  layout: Layout,
): Point | undefined {
  const { x, y } = container && isOutside(place, container) ? followMouse(place, mouse, layout) : place;
  const onPage = { x: x + layout.scroll.x, y: y + layout.scroll.y };
  return findRoom(onPage, layout).canFit ? onPage : undefined;
}

function isOutside({ x, y }: Point, box: Sides): boolean {
  return y < box.top || y > box.bottom || x < box.left || x > box.right;
}

/** Below the mouse and to its right where there is room, else on the other side. */
function followMouse(place: Point, mouse: Point, layout: Layout): Point {
  const { tooltip, gap } = layout;
  const { canTop, canBottom, canLeft, canRight } = findRoom(mouse, layout);
  let { x, y } = place;
  if (canBottom) y = mouse.y + gap.bottom;
  else if (canTop) y = mouse.y - gap.top - tooltip.height;
  if (canRight) x = mouse.x + gap.right;
  else if (canLeft) x = mouse.x - gap.left - tooltip.width;
  return { x, y };
}

function findRoom({ x, y }: Point, { tooltip, viewport, gap, edge }: Layout) {
  const canRight = x + gap.right + tooltip.width + edge.right < viewport.width;
  const canLeft = x - gap.left - tooltip.width - edge.left > 0;
  const canBottom = y + gap.bottom + tooltip.height + edge.bottom < viewport.height;
  const canTop = y - gap.top - tooltip.height - edge.top > 0;
  return { canRight, canLeft, canBottom, canTop, canFit: canRight || canLeft || canBottom || canTop };
}
