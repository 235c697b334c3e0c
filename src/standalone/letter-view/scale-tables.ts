import { enlargeTexts } from './fit-texts';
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
export function fitTables(content: LetterContent, bounds: HorizontalBounds, zoom: number): WideTable[] {
  const all = content.elements.filter((element) => element instanceof HTMLTableElement);
  // Columns that may not grow break words apart, or lay them over each other.
  for (const table of all) restyle(table, { 'table-layout': 'auto' });
  const tables = wrapTooWide(all, bounds);
  let crowded = tables;
  // Most often it is a row or a list inside that has no room, and not what is written around it.
  for (const makeRoom of [stackRows, scrollLists, scrollWhole]) {
    crowded = enlargeInside(crowded, content, zoom);
    makeRoom(crowded, all);
  }
  const scaled = tables.filter(({ element }) => element.classList.contains(SCALED_CLASS));
  for (const { element, wrapper } of scaled.filter(({ scale }) => scale === 1)) {
    element.classList.remove(SCALED_CLASS);
    wrapper.removeAttribute('style');
  }
  return scaled.filter(({ scale }) => scale < 1);
}

/** Those that lie in no other one, with a wrapper around each that is as wide as the table may be. */
function wrapTooWide(all: readonly HTMLElement[], bounds: HorizontalBounds): WideTable[] {
  const outermost: HTMLElement[] = [];
  for (const table of all) {
    if (outermost[outermost.length - 1]?.contains(table)) continue;
    const box = getBox(table);
    if (box.height > 0 && sticksOut(box, bounds)) outermost.push(table);
  }
  const overhangs = outermost.map(findOverhangs);
  const wrapped = outermost.map((element, index) => {
    const wrapper = wrapElement(element);
    for (const side of overhangs[index] ?? []) restyle(element, { [side]: '0' });
    element.classList.add(SCALED_CLASS);
    return { element, wrapper };
  });
  return wrapped.map((table) => ({ ...table, room: table.wrapper.clientWidth, scale: 1 }));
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
  const findScales = () => {
    for (const table of tables) table.scale = Math.min(1, table.room / table.element.offsetWidth);
  };
  const mark = markRestyling();
  findScales();
  let growing = tables;
  for (let round = 0; round < ROUNDS && growing.length > 0; round += 1) {
    enlargeTexts(inside, getScale);
    const before = new Map(tables.map((table) => [table, table.scale]));
    findScales();
    growing = tables.filter((table) => (before.get(table) ?? 1) / table.scale > NOTICEABLE_GROWTH);
  }
  // Nobody could read what comes after the last text that was enlarged.
  const crowded = tables.filter((table) => growing.includes(table) || table.element.contains(rest));
  undoRestyling(mark, (element) => crowded.some((table) => table === findTable(element)));
  return crowded;
}

/** All that are too wide in the given ones, and these themselves, each before those in it. */
function findWide(tables: readonly WideTable[], all: readonly HTMLTableElement[]) {
  return tables.flatMap((outer) =>
    all
      .filter((table) => outer.element.contains(table) && table.offsetWidth > outer.room)
      .map((table) => ({ table, outer })),
  );
}

function stackRows(crowded: readonly WideTable[], all: readonly HTMLTableElement[]): void {
  for (const { table } of findWide(crowded, all)) if (hasOneRow(table)) stack(table);
}

/** Those that hold no other one. */
function scrollLists(crowded: readonly WideTable[], all: readonly HTMLTableElement[]): void {
  const lists = findWide(crowded, all).filter(
    ({ table, outer }, index, wide) =>
      table !== outer.element && !table.contains(wide[index + 1]?.table ?? null),
  );
  for (const { table, outer } of lists) {
    // What is left beside the space around it.
    const width = Math.max(
      outer.room * LEAST_SHARE,
      outer.room - (outer.element.offsetWidth - table.offsetWidth),
    );
    restyle(wrapElement(table), { width: `${width}px`, 'min-width': '100%' });
    table.classList.add(SCROLLED_CLASS);
  }
}

function scrollWhole(crowded: readonly WideTable[]): void {
  for (const { element } of crowded) {
    // Written for a wide screen, it may have more than it needs.
    restyle(element, { 'max-width': `${element.offsetWidth}px`, width: 'max-content' });
    element.classList.replace(SCALED_CLASS, SCROLLED_CLASS);
  }
}

function wrapElement(table: HTMLElement): HTMLElement {
  const known = table.parentElement?.className === WRAPPER_ELEMENT_CLASS && table.parentElement;
  const wrapper = known || createElement('span');
  if (!known) {
    wrapper.className = WRAPPER_ELEMENT_CLASS;
    table.replaceWith(wrapper);
    wrapper.append(table);
  }
  wrapper.style.cssText =
    'display: block; overflow: auto hidden; margin: 0 !important; padding: 0 !important';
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
