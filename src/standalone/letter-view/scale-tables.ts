import { groupByDepth } from './by-depth';
import { growBoxes } from './grow-boxes';
import { getRoom, type HorizontalBounds, sticksOut } from './horizontal-bounds';
import { closest, createElement, findAll, getBox, trace } from './letter-page';
import { keepTextReadable } from './readable-text';
import { markRestyling, restyle, undoRestyling } from './restyle';

export const WRAPPER_ELEMENT_CLASS = 'korvalo-span-scaling-wrapper';
const SCALED_CLASS = 'zoom-out';
const SCROLLED_CLASS = 'korvalo-scrolled-table';
/** What lies inside these has found its place. */
export const SETTLED_TABLES = `.${SCALED_CLASS}, .${SCROLLED_CLASS}`;

/** A table that enlarged text widens by more than this is full of words, and would have to be shrunk ever further. */
const MOST_GROWTH = 1.15;

interface WideTable {
  element: HTMLElement;
  wrapper: HTMLElement;
  /** The width that it may take. */
  room: number;
  scale: number;
}

export function restoreTables(): void {
  for (const table of findAll(SETTLED_TABLES)) table.classList.remove(SCALED_CLASS, SCROLLED_CLASS);
  for (const wrapper of findAll(`.${WRAPPER_ELEMENT_CLASS}`)) wrapper.removeAttribute('style');
}

/**
 * Shrinks the tables that stick out, as far as their text can still be read; wider ones keep their size and are
 * scrolled. Those that do not lie in each other are measured together: the page is laid out a few times, not for each.
 */
export function scaleTables(bounds: HorizontalBounds, zoom: number): void {
  const all = findAll('#mail-scale-wrapper table');
  // Columns that may not grow break words apart, or lay them over each other.
  const rigid = all.filter((table) => getComputedStyle(table).tableLayout === 'fixed');
  for (const table of rigid) restyle(table, { 'table-layout': 'auto' });
  for (const level of groupByDepth(all)) {
    const outer = level.filter((table) => !closest(table, SETTLED_TABLES));
    const tables = findTooWide(outer, bounds);
    const mark = markRestyling();
    const crowded = enlargeTexts(tables, zoom);
    for (const table of tables) {
      table.element.classList.add(crowded.has(table) ? SCROLLED_CLASS : SCALED_CLASS);
    }
    undoRestyling(mark, (element) => closest(element, `.${SCROLLED_CLASS}`) !== null);
    growBoxes((box) => closest(box, `.${SCALED_CLASS}`) !== null);
    shrink(
      tables.filter((table) => !crowded.has(table)),
      bounds,
    );
  }
}

/** Narrower surroundings are enough for tables whose text can wrap, or that stick out because of another one. */
function findTooWide(tables: readonly HTMLElement[], bounds: HorizontalBounds): WideTable[] {
  const isOut = (table: HTMLElement) => {
    const box = getBox(table);
    return box.height > 0 && sticksOut(box, bounds);
  };
  const wrapped = tables
    .filter(isOut)
    .map((element) => ({ element, overhangs: findOverhangs(element) }))
    .map((table) => ({ ...table, wrapper: wrapElement(table.element) }));
  for (const { element, overhangs, wrapper } of wrapped) {
    narrow(wrapper, bounds.remaining);
    for (const side of overhangs) restyle(element, { [side]: '0' });
  }
  const measured = wrapped.map(({ element, wrapper }) => {
    const isRightToLeft = getComputedStyle(wrapper).direction === 'rtl';
    return { element, wrapper, room: getRoom(getBox(wrapper), bounds, isRightToLeft) };
  });
  for (const { wrapper, room } of measured) narrow(wrapper, room);

  const all = measured.map((table) => ({ ...table, scale: getScale(table) }));
  const fitting = all.filter(({ scale }) => scale >= 1);
  for (const { wrapper } of fitting) wrapper.removeAttribute('style');
  const dependent = fitting.filter(({ element }) => isOut(element));
  for (const { wrapper, room } of dependent) narrow(wrapper, room);
  return all.filter(({ scale }) => scale < 1);
}

/** Word processors let a table stand outside the text, newsletters over a picture: the wrapper would cut that off. */
function findOverhangs(table: HTMLElement): string[] {
  const style = getComputedStyle(table);
  const sides = ['margin-left', 'margin-right', 'margin-top', 'margin-bottom'];
  return sides.filter((side) => Number.parseFloat(style.getPropertyValue(side)) < 0);
}

function getScale({ element, room }: Pick<WideTable, 'element' | 'room'>): number {
  return room / element.offsetWidth;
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

function narrow(wrapper: HTMLElement, width: number): void {
  wrapper.style.cssText = `display: block; overflow: auto hidden; width: ${width}px; margin: 0 !important; padding: 0 !important`;
}

/** Answers the tables that have no room for readable text. */
function enlargeTexts(tables: readonly WideTable[], zoom: number): Set<WideTable> {
  const small = keepTextReadable(tables.map(({ element, scale }) => ({ element, scale: scale * zoom })));
  const enlarged = tables.filter(({ element }) => small.has(element));
  const crowded = enlarged.filter((table) => {
    const earlierScale = table.scale;
    table.scale = getScale(table);
    return earlierScale / table.scale > MOST_GROWTH;
  });
  return new Set(crowded);
}

/** A scaled table still takes its full room; the wrapper takes only what is seen of it. */
function shrink(tables: readonly WideTable[], { remaining }: HorizontalBounds): void {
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
