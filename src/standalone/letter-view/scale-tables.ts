import { getRoomFrom, type HorizontalBounds } from './horizontal-bounds';
import { createElement, findAll, getBox, trace } from './letter-page';

const WRAPPER_ELEMENT_CLASS = 'korvalo-span-scaling-wrapper';
export const SCALED_CLASS = 'zoom-out';

interface Scaling {
  table: HTMLElement;
  factor: number;
  box: DOMRect;
  /** The box with its margins. */
  outer: { left: number; top: number; bottom: number };
  offsetHeight: number;
}

/** Shrinks the tables that stick out. All are measured before any is changed: the page is laid out once, not for each. */
export function scaleTables(bounds: HorizontalBounds): void {
  const tables = findAll('#mail-scale-wrapper table');
  for (const table of tables) if (table.classList.contains(SCALED_CLASS)) restore(table);

  const scalings: Scaling[] = [];
  for (const table of tables) {
    // In the document's order the tables inside a scaled one come right after it.
    if (scalings[scalings.length - 1]?.table.contains(table)) continue;
    const box = getBox(table);
    if (box.right <= bounds.right) continue;
    const factor = (bounds.right - box.left) / table.offsetWidth;
    trace(`maxWidth=${bounds.remaining} el scW${table.scrollWidth} e=${factor}`);
    if (!(factor > 0 && factor < 1)) continue;
    scalings.push({
      table,
      factor,
      box,
      outer: addMargins(box, table.style),
      offsetHeight: table.offsetHeight,
    });
  }
  for (const scaling of scalings) scale(scaling, bounds);
}

function getWrapper({ parentElement }: HTMLElement): HTMLElement | undefined {
  return parentElement?.className === WRAPPER_ELEMENT_CLASS ? parentElement : undefined;
}

function restore(table: HTMLElement): void {
  table.classList.remove(SCALED_CLASS);
  table.style.transform = '';
  table.style.transformOrigin = '';
  getWrapper(table)?.removeAttribute('style');
}

function addMargins(
  box: DOMRect,
  { marginLeft, marginTop, marginBottom }: CSSStyleDeclaration,
): Scaling['outer'] {
  const read = (margin: string) => Math.max(Number.parseFloat(margin) || 0, 0);
  return {
    left: box.left - read(marginLeft),
    top: box.top - read(marginTop),
    bottom: box.bottom + read(marginBottom),
  };
}

function scale(scaling: Scaling, bounds: HorizontalBounds): void {
  const { table, factor, box, outer } = scaling;
  wrapElement(scaling, bounds);
  const [originX, originY] = [outer.left - box.left, outer.top - box.top];
  table.style.transform = `scale(${factor})`;
  table.style.transformOrigin = `${originX}px ${originY}px`;
  table.classList.add(SCALED_CLASS);
  trace(`zoomed out the table ${factor} origin X ${originX} originY ${originY}`);
}

/** A scaled table still takes its full room; the wrapper takes only what is seen of it. */
function wrapElement({ table, factor, outer, offsetHeight }: Scaling, bounds: HorizontalBounds): void {
  const width = Math.max(0, getRoomFrom(outer.left, bounds));
  const height = Math.max(1, Math.trunc((outer.bottom - outer.top) * factor));
  trace(`rect ${outer.top} ${outer.bottom}`);
  trace(`el offsetHeight${offsetHeight}`);
  trace(`creating wrapper with ${width}x${height}`);
  const known = getWrapper(table);
  const wrapper = known ?? createElement('span');
  wrapper.className = WRAPPER_ELEMENT_CLASS;
  wrapper.style.cssText = `display: block; overflow: hidden; width: ${width}px; height: ${height}px; margin: 0 !important; padding: 0 !important`;
  if (known) return;
  table.replaceWith(wrapper);
  wrapper.append(table);
}
