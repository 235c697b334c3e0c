import { fitPictures, isSized } from './fit-pictures';
import { enlargeTexts, loosenTexts } from './fit-texts';
import { fitWidths } from './fit-widths';
import { fixViewHeights } from './fix-view-heights';
import { growBoxes } from './grow-boxes';
import { type HorizontalBounds, measureBounds, sticksOut } from './horizontal-bounds';
import { keepPageFrame } from './keep-page-frame';
import { type LetterText, readLetter } from './letter-content';
import { closest, find, findAll, getBox, trace } from './letter-page';
import { limitIndents } from './limit-indents';
import { restyle, undoRestyling } from './restyle';
import {
  fitTables,
  restoreTables,
  SETTLED_TABLES,
  shrinkTables,
  WRAPPER_ELEMENT_CLASS,
} from './scale-tables';
import { stackColumns } from './stack-columns';

const MIN_RELAYOUT_INTERVAL = 100;

let horizontalBounds: HorizontalBounds | undefined;
let layoutTimer: ReturnType<typeof setTimeout> | undefined;
let isFirstRequest = true;

/** How high the letter and its scaled tables were after the last layout. */
const heights = new WeakMap<Element, number>();
/** Late pictures make them higher, and the wrapper of a table would cut off what moves down. */
const growth = new ResizeObserver((entries) => {
  if (entries.some(({ target }) => getBox(target).height !== heights.get(target))) requestLayout();
});

export function formatMessageBody(): void {
  keepPageFrame();
  fixViewHeights();
  horizontalBounds = measureBounds(find('body'));
  const { remaining } = horizontalBounds;
  trace(`remaining width ${remaining}`);
  Object.assign(find('#mail-padding-wrapper').style, {
    overflow: 'hidden',
    width: `${remaining}px`,
  });
  for (const image of findAll<HTMLImageElement>('img').filter((image) => !isSized(image))) {
    image.addEventListener('load', requestLayout);
    image.addEventListener('error', requestLayout);
  }
  requestLayout();
}

/** A turned screen, or another app beside this one, leaves the letter another width. */
export function followWidth(): void {
  // Nor has it any before the letter has come.
  if (!horizontalBounds || measureBounds(find('body')).right === horizontalBounds.right) return;
  // It was found for the other width, and a layout that finds none keeps the last.
  find('#mail-scale-wrapper').style.zoom = '';
  formatMessageBody();
}

/** Pictures arrive in bursts, each of which gets one layout. */
export function requestLayout(): void {
  clearTimeout(layoutTimer);
  if (isFirstRequest) trace('_firstCallSetTimeout = 1');
  layoutTimer = setTimeout(layout, isFirstRequest ? 0 : MIN_RELAYOUT_INTERVAL);
  isFirstRequest = false;
}

/** Fits the letter to the screen, and tells the native side how high it has become. */
export function layout(): void {
  trace('layout');
  const bounds = horizontalBounds ?? measureBounds(find('body'));
  const letter = find('#mail-scale-wrapper');
  const scrolled = findAll(`#mail-padding-wrapper, .${WRAPPER_ELEMENT_CLASS}`)
    .map((element) => ({ element, scrollLeft: element.scrollLeft }))
    .filter(({ scrollLeft }) => scrollLeft !== 0);
  // Newer web views report boxes with the zoom in them, older ones without.
  const earlierZoom = Number(letter.style.removeProperty('zoom')) || 1;

  const needed = fitLetter(bounds, 1);
  const zoom = globalThis.domLoaded && needed < 1 ? needed : earlierZoom;
  if (zoom < 1) {
    fitLetter(bounds, zoom);
    letter.style.width = 'auto';
    letter.style.setProperty('zoom', String(zoom));
  }
  const frame = find('#mail-padding-wrapper');
  if (frame.scrollWidth > frame.clientWidth + 1) restyle(frame, { 'overflow-x': 'auto' });
  for (const { element, scrollLeft } of scrolled) element.scrollLeft = scrollLeft;
  for (const element of [letter, ...findAll(SETTLED_TABLES)]) {
    heights.set(element, getBox(element).height);
    growth.observe(element);
  }
  MessageRenderJsBridge.messageHeightComputed(find('html').offsetHeight * devicePixelRatio);
}

/** A letter that will be zoomed out has more room, and needs larger text. Answers the zoom that it needs. */
function fitLetter({ left, remaining }: HorizontalBounds, zoom: number): number {
  undoRestyling();
  restoreTables();
  const letter = find('#mail-scale-wrapper');
  const width = remaining / zoom;
  const bounds = { left, right: left + width, remaining: width };
  letter.style.width = zoom < 1 ? `${width}px` : 'auto';
  find('#mail-padding-wrapper').scrollLeft = 0;

  const content = readLetter();
  const { elements, texts } = content;
  loosenTexts(texts);
  enlargeTexts(texts, () => zoom);
  stackColumns(texts, bounds);
  limitIndents(elements, bounds);
  fitWidths(elements, bounds);
  const tables = fitTables(content, bounds, zoom);
  fitPictures(elements);
  growBoxes(elements);
  shrinkTables(tables, bounds);
  // What is placed by coordinates takes no room of its own, and would lie below the end of the view.
  const { scrollHeight, offsetHeight } = letter;
  if (scrollHeight > offsetHeight) restyle(letter, { 'min-height': `${scrollHeight}px` });
  return content.rest || letter.scrollWidth <= letter.clientWidth ? 1 : findZoom(texts, bounds);
}

/** Only for text that cannot give way, as in formulas: what holds none may as well be scrolled to. */
function findZoom(texts: readonly LetterText[], bounds: HorizontalBounds): number {
  const { remaining } = bounds;
  const widest = texts
    .flatMap(({ node, parent }) => (closest(parent, SETTLED_TABLES) ? [] : (node.parentElement ?? [])))
    .map(getBox)
    .filter((box) => sticksOut(box, bounds))
    .reduce((most, { width }) => Math.max(most, width), remaining);
  trace(`widest element ${widest}`);
  if (widest > remaining) trace(`scaling to ${remaining / widest}`);
  return remaining / widest;
}
