import { LINE_LETTERS } from './fit-texts';
import type { HorizontalBounds } from './horizontal-bounds';
import type { LetterText } from './letter-content';
import { closest, find, getChildren, getParent, getWidth } from './letter-page';
import { restyle } from './restyle';

/** Puts columns below each other when one of them has sentences in no more than half of the letter's width. */
export function stackColumns(texts: readonly LetterText[], bounds: HorizontalBounds): void {
  const cells = new Set<HTMLElement>();
  for (const { parent, text } of texts) {
    let cell = text.length > LINE_LETTERS ? findCell(parent) : null;
    for (; cell && !cells.has(cell); cell = findCell(cell.parentElement)) cells.add(cell);
  }
  const tables = new Set<HTMLTableElement>();
  for (const cell of cells) {
    const table = closest(cell, 'table');
    if (!(table instanceof HTMLTableElement) || tables.has(table)) continue;
    // The letter is shrunk to the width of the outermost.
    const share = cell.offsetWidth / Math.max(bounds.remaining, findOutermost(table).offsetWidth);
    if (share <= 0.5 && hasOneRow(table)) tables.add(table);
  }
  for (const table of tables) stack(table);
  for (const row of findRows(texts, bounds)) {
    restyle(row, { display: 'grid', 'grid-template-columns': '100%' });
    for (const column of getChildren(row)) {
      if (column instanceof HTMLElement && !(column instanceof HTMLImageElement))
        restyle(column, { width: 'auto', 'max-width': 'none', 'grid-area': 'auto' });
    }
  }
}

/** Those that are no tables. */
function findRows(texts: readonly LetterText[], { remaining }: HorizontalBounds): Set<HTMLElement> {
  const seen = new Set<Element | null>([find('#mail-scale-wrapper')]);
  const rows = new Set<HTMLElement>();
  for (const { parent, text } of texts) {
    let column: Element | null = text.length > LINE_LETTERS ? parent : null;
    while (column instanceof HTMLElement && !seen.has(column)) {
      seen.add(column);
      const row = getParent(column);
      const isRow = row instanceof HTMLElement && hasColumns(row);
      if (isRow && getWidth(column) <= Math.max(remaining, getWidth(row)) / 2) rows.add(row);
      column = row;
    }
  }
  return rows;
}

function hasColumns(element: HTMLElement): boolean {
  const { display, flexDirection } = getComputedStyle(element);
  return display.endsWith('grid') || (display.endsWith('flex') && flexDirection.startsWith('row'));
}

export function stack(table: HTMLTableElement): void {
  restyle(table, { width: '100%', 'min-width': '0' });
  for (const cell of [...table.rows].flatMap(({ cells }) => [...cells])) {
    restyle(cell, { display: 'block', width: 'auto', 'margin-bottom': '12px' });
  }
}

const findCell = (element: HTMLElement | null) => element && closest(element, 'td, th');

/** Several rows of columns belong together across them, as in a list of prices. */
export function hasOneRow({ rows }: HTMLTableElement): boolean {
  return [...rows].filter(({ cells }) => cells.length > 1).length === 1;
}

function findOutermost(table: HTMLElement): HTMLElement {
  const outer = table.parentElement && closest(table.parentElement, 'table');
  return outer ? findOutermost(outer) : table;
}
