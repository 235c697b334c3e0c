import { capBlocks } from './cap-blocks';
import { capImages, isSized } from './cap-images';
import { type HorizontalBounds, measureBounds } from './horizontal-bounds';
import { find, findAll, getBox, trace } from './letter-page';
import { scaleTables } from './scale-tables';

const MIN_RELAYOUT_INTERVAL = 100;

let horizontalBounds: HorizontalBounds | undefined;
let layoutTimer: ReturnType<typeof setTimeout> | undefined;
let isFirstRequest = true;

export function formatMessageBody(): void {
  horizontalBounds = measureBounds(find('body'));
  const { remaining } = horizontalBounds;
  trace(`remaining width ${remaining}`);
  Object.assign(find('#mail-padding-wrapper').style, {
    display: 'block',
    overflow: 'hidden',
    width: `${remaining}px`,
  });
  for (const image of findAll<HTMLImageElement>('img').filter((image) => !isSized(image))) {
    image.addEventListener('load', requestLayout);
    image.addEventListener('error', requestLayout);
  }
  requestLayout();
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
  const { style } = find('#mail-scale-wrapper');
  // Newer web views report boxes with the zoom in them, older ones without.
  const earlierZoom = style.removeProperty('zoom');
  scaleTables(bounds);
  capBlocks(bounds);
  capImages(bounds);
  style.setProperty('zoom', String((globalThis.domLoaded && findZoom(bounds)) || earlierZoom));
  MessageRenderJsBridge.messageHeightComputed(find('html').offsetHeight * devicePixelRatio);
}

/** Nothing when no element that sticks out is wider than the letter. */
function findZoom({ left, right, remaining }: HorizontalBounds): number | undefined {
  const widest = findAll('body *')
    .map(getBox)
    .filter((box) => box.right > right || box.left < left)
    .reduce((most, { width }) => Math.max(most, width), remaining);
  trace(`widest element ${widest}`);
  if (widest <= remaining) return undefined;
  trace(`scaling to ${remaining / widest}`);
  return remaining / widest;
}
