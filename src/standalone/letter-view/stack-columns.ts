/*
 * Finds columns too narrow for the sentences in them and lays them below each other. The search
 * climbs from each long text through its ancestors and only collects containers; they are restyled
 * once it has ended, so every width is measured before any column moves. All changes go through
 * restyle, which records them so that they can be undone.
 */
import { LINE_LETTERS } from './fit-texts';
import type { HorizontalBounds } from './horizontal-bounds';
import type { LetterText } from './letter-content';
import { closest, find, getChildren, getParent, getWidth } from './letter-page';
import { restyle } from './restyle';

/** Puts columns below each other when one of them has sentences in no more than half of the letter's width. */
export function stackColumns(texts: readonly LetterText[], { remaining }: HorizontalBounds): void {
  // The wrapper counts as seen from the start, which ends each climb there. Ancestors shared by
  // several texts are examined once.
  const seen = new Set<Element | null>([find('#mail-scale-wrapper')]);
  const containers = new Set<HTMLElement>();
  for (const { parent, text } of texts) {
    let column: Element | null = text.length > LINE_LETTERS ? parent : null;
    for (; column instanceof HTMLElement && !seen.has(column); column = getParent(column)) {
      seen.add(column);
      const container = findContainer(column);
      // With 360 px remaining, a container 300 px wide allows 180 px, and one 800 px wide allows
      // 400 px.
      if (container && getWidth(column) <= Math.max(remaining, getWidth(container)) / 2)
        containers.add(container);
    }
  }
  for (const container of containers) stack(container);
}

/** What holds the element as one of its columns. */
function findContainer(column: HTMLElement): HTMLElement | null {
  // A cell is judged by its table alone, never by the display of its row.
  if (column instanceof HTMLTableCellElement) {
    const table = closest(column, 'table');
    return table instanceof HTMLTableElement && hasOneRow(table) ? table : null;
  }
  const parent = getParent(column);
  if (!(parent instanceof HTMLElement)) return null;
  const { display, flexDirection } = getComputedStyle(parent);
  const hasColumns =
    display.endsWith('grid') || (display.endsWith('flex') && flexDirection.startsWith('row'));
  return hasColumns ? parent : null;
}

/** Several rows of columns belong together across them, as in a list of prices. */
export function hasOneRow({ rows }: HTMLTableElement): boolean {
  // Rows of 1, 3 and 1 cells pass; two rows of 2 cells do not.
  return [...rows].filter(({ cells }) => cells.length > 1).length === 1;
}

export function stack(container: HTMLElement): void {
  const isTable = container instanceof HTMLTableElement;
  if (isTable) restyle(container, { width: '100%', 'min-width': '0' });
  for (const row of isTable ? container.rows : [container]) {
    restyle(row, { display: 'grid', 'grid-template-columns': '100%', ...(isTable && { 'row-gap': '12px' }) });
    for (const column of getChildren(row)) {
      if (column instanceof HTMLElement && !(column instanceof HTMLImageElement))
        restyle(column, { width: 'auto', 'max-width': 'none', 'grid-area': 'auto' });
    }
  }
}
