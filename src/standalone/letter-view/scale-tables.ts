import { enlargeTexts } from './fit-texts';
import type { RoomFinder } from './fit-widths';
import { type HorizontalBounds, LEAST_SHARE, sticksOut } from './horizontal-bounds';
import type { LetterContent } from './letter-content';
import { closest, createElement, findAll, getBox, trace } from './letter-page';
import { markRestyling, restyle, undoRestyling } from './restyle';
import { hasOneRow, stack } from './stack-columns';

export const WRAPPER_ELEMENT_CLASS = 'korvalo-span-scaling-wrapper';
const SCALED_CLASS = 'zoom-out';
const SCROLLED_CLASS = 'korvalo-scrolled-table';
/** What lies inside these has found its place. */
export const SETTLED_TABLES = `.${SCALED_CLASS}, .${SCROLLED_CLASS}`;

/** Enlarged text widens its table, which is then shrunk further. One that does not come to rest is full of words. */
const ROUNDS = 4;
const NOTICEABLE_GROWTH = 1.02;

const WRAPPER_STYLE = 'display: block; overflow: auto hidden; margin: 0 !important; padding: 0 !important';

interface WideTable {
  element: HTMLElement;
  wrapper: HTMLElement;
  /** The width that it may take. */
  room: number;
  scale: number;
}

/** Also those that a phone has scaled in an earlier letter, which this one quotes. */
export function restoreTables(): void {
  for (const table of findAll(SETTLED_TABLES)) {
    table.classList.remove(SCALED_CLASS, SCROLLED_CLASS);
    for (const name of ['transform', 'transform-origin']) table.style.removeProperty(name);
  }
  for (const wrapper of findAll(`.${WRAPPER_ELEMENT_CLASS}`)) wrapper.removeAttribute('style');
}

/**
 * Makes the tables that stick out ready to be shrunk, as far as their text can still be read; wider ones keep their
 * size and are scrolled. They are measured together: the page is laid out a few times, not for each.
 */
export function fitTables(
  content: LetterContent,
  bounds: HorizontalBounds,
  zoom: number,
  findRoom: RoomFinder,
): WideTable[] {
  const all = content.elements.filter((element) => element instanceof HTMLTableElement);
  // Columns that may not grow break words apart, or lay them over each other.
  const rigid = all.filter((table) => getComputedStyle(table).tableLayout === 'fixed');
  for (const table of rigid) restyle(table, { 'table-layout': 'auto' });

  const tables = wrapTooWide(all, bounds, findRoom);
  let crowded = enlargeInside(tables, content, zoom);
  // Most often it is a row or a list inside that has no room, and not what is written around it.
  for (const { table } of findWideInside(crowded, all)) if (hasOneRow(table)) stack(table);
  crowded = enlargeInside(crowded, content, zoom);
  for (const { table, outer } of findLists(findWideInside(crowded, all))) {
    // What is left beside the space around it.
    const width = Math.max(
      outer.room * LEAST_SHARE,
      outer.room - (outer.element.offsetWidth - table.offsetWidth),
    );
    wrapElement(table).style.cssText = `${WRAPPER_STYLE}; width: ${width}px; min-width: 100%`;
    table.classList.add(SCROLLED_CLASS);
  }
  for (const { element } of enlargeInside(crowded, content, zoom)) {
    // Written for a wide screen, it may have more than it needs.
    restyle(element, { 'max-width': `${element.offsetWidth}px`, width: 'max-content' });
    element.classList.replace(SCALED_CLASS, SCROLLED_CLASS);
  }
  const scaled = tables.filter(({ element }) => element.classList.contains(SCALED_CLASS));
  const fitting = scaled.filter(({ scale }) => scale === 1);
  for (const { element, wrapper } of fitting) {
    element.classList.remove(SCALED_CLASS);
    wrapper.removeAttribute('style');
  }
  return scaled.filter(({ scale }) => scale < 1);
}

/** Those that lie in no other one, with a wrapper around each that is as wide as the table may be. */
function wrapTooWide(
  all: readonly HTMLElement[],
  bounds: HorizontalBounds,
  findRoom: RoomFinder,
): WideTable[] {
  const outermost: HTMLElement[] = [];
  for (const table of all) {
    if (outermost[outermost.length - 1]?.contains(table)) continue;
    const box = getBox(table);
    if (box.height > 0 && sticksOut(box, bounds)) outermost.push(table);
  }
  const measured = outermost.map((element) => ({
    element,
    room: findRoom(element),
    overhangs: findOverhangs(element),
  }));
  return measured.map(({ element, room, overhangs }) => {
    const wrapper = wrapElement(element);
    wrapper.style.cssText = `${WRAPPER_STYLE}; width: ${room}px`;
    for (const side of overhangs) restyle(element, { [side]: '0' });
    element.classList.add(SCALED_CLASS);
    return { element, wrapper, room, scale: 1 };
  });
}

/** Word processors let a table stand outside the text, newsletters over a picture: the wrapper would cut that off. */
function findOverhangs(table: HTMLElement): string[] {
  const style = getComputedStyle(table);
  const sides = ['margin-left', 'margin-right', 'margin-top', 'margin-bottom'];
  return sides.filter((side) => Number.parseFloat(style.getPropertyValue(side)) < 0);
}

/** Keeps the text readable in tables that will be shrunk. Answers those that have no room for it, as they were. */
function enlargeInside(
  tables: readonly WideTable[],
  { texts, rest }: LetterContent,
  zoom: number,
): WideTable[] {
  const tablesByElement = new Map<Element | null, WideTable>(tables.map((table) => [table.element, table]));
  const findTable = (element: Element) => tablesByElement.get(closest(element, `.${SCALED_CLASS}`));
  const getScale = (element: Element) => (findTable(element)?.scale ?? 1) * zoom;
  const inside = texts.filter(({ parent }) => findTable(parent));
  const mark = markRestyling();
  for (const table of tables) table.scale = getFittingScale(table);
  let growing = new Set(tables);
  for (let round = 0; round < ROUNDS && growing.size > 0; round += 1) {
    enlargeTexts(inside, getScale);
    const scales = tables.map(getFittingScale);
    growing = new Set(tables.filter(({ scale }, index) => scale / (scales[index] ?? 1) > NOTICEABLE_GROWTH));
    tables.forEach((table, index) => {
      table.scale = scales[index] ?? 1;
    });
  }
  // Nobody could read what comes after the last text that was enlarged.
  const crowded = new Set(tables.filter((table) => growing.has(table) || table.element.contains(rest)));
  undoRestyling(mark, (element) => {
    const table = findTable(element);
    return table !== undefined && crowded.has(table);
  });
  return [...crowded];
}

function getFittingScale({ element, room }: Pick<WideTable, 'element' | 'room'>): number {
  return Math.min(1, room / element.offsetWidth);
}

interface InnerTable {
  table: HTMLTableElement;
  outer: WideTable;
}

/** Also the outer ones themselves, each before those in it. */
function findWideInside(tables: readonly WideTable[], all: readonly HTMLTableElement[]): InnerTable[] {
  const tablesByElement = new Map<Element | null, WideTable>(tables.map((table) => [table.element, table]));
  return all.flatMap((table) => {
    const outer = tablesByElement.get(closest(table, `.${SCALED_CLASS}`));
    return outer && table.offsetWidth > outer.room ? [{ table, outer }] : [];
  });
}

/** Those that hold no other one. */
function findLists(wide: readonly InnerTable[]): InnerTable[] {
  return wide.filter(
    ({ table, outer }, index) => table !== outer.element && !table.contains(wide[index + 1]?.table ?? null),
  );
}

function wrapElement(table: HTMLElement): HTMLElement {
  const { parentElement } = table;
  if (parentElement?.className === WRAPPER_ELEMENT_CLASS) return parentElement;
  const wrapper = createElement('span');
  wrapper.className = WRAPPER_ELEMENT_CLASS;
  table.replaceWith(wrapper);
  wrapper.append(table);
  return wrapper;
}

/** A scaled table still takes its full room; the wrapper takes only what is seen of it. */
export function shrinkTables(tables: readonly WideTable[], { remaining }: HorizontalBounds): void {
  for (const { element } of tables) restyle(element, { float: 'none' });
  const measured = tables.map((table) => {
    const [outer, box] = [getBox(table.wrapper), getBox(table.element)];
    const isRightToLeft = getComputedStyle(table.wrapper).direction === 'rtl';
    trace(`maxWidth=${remaining} el scW${table.element.scrollWidth} e=${table.scale}`);
    trace(`rect ${outer.top} ${outer.bottom}`);
    trace(`el offsetHeight${table.element.offsetHeight}`);
    return {
      ...table,
      originX: (isRightToLeft ? outer.right : outer.left) - box.left,
      originY: outer.top - box.top,
      height: Math.max(1, Math.trunc(outer.height * table.scale)),
    };
  });
  for (const { element, wrapper, room, scale, originX, originY, height } of measured) {
    trace(`creating wrapper with ${room}x${height}`);
    wrapper.style.overflow = 'hidden';
    wrapper.style.height = `${height}px`;
    restyle(element, { transform: `scale(${scale})`, 'transform-origin': `${originX}px ${originY}px` });
    trace(`zoomed out the table ${scale} origin X ${originX} originY ${originY}`);
  }
}
