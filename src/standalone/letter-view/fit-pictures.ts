import { findElements, getWidth } from './letter-page';
import { restyle } from './restyle';

const LEAST_PICTURE_PX = 20;
/** Nobody sees less. */
const MOST_STRETCH = 1.05;
/** The share of the width that words need beside a picture, or they would be torn apart. */
const LEAST_BESIDE = 0.4;

/** As the letter gives them, for the picture at its own size. */
const ownCoords = new WeakMap<Element, string>();

/** Whether the room that a picture takes is known already. */
export function isSized(image: HTMLImageElement): boolean {
  const isGiven = (name: string) => !Number.isNaN(Number.parseFloat(image.getAttribute(name) ?? ''));
  return (
    image.complete ||
    (image.clientWidth > 0 && image.clientHeight > 0) ||
    (isGiven('width') && isGiven('height'))
  );
}

/** Newsletters draw lines and gaps with a picture of few pixels, which may have any shape. */
function isOutOfShape(image: HTMLImageElement): boolean {
  const { naturalWidth, naturalHeight, offsetWidth, offsetHeight } = image;
  if (!offsetHeight || Math.min(naturalWidth, naturalHeight) < LEAST_PICTURE_PX) return false;
  const stretch = offsetWidth / offsetHeight / (naturalWidth / naturalHeight);
  return Math.max(stretch, 1 / stretch) > MOST_STRETCH && getComputedStyle(image).objectFit === 'fill';
}

function leavesNoRoomBeside(image: HTMLImageElement): boolean {
  if (getComputedStyle(image).float === 'none') return false;
  let around = image.parentElement;
  while (around && getComputedStyle(around).display === 'inline') around = around.parentElement;
  return around !== null && getWidth(around) * (1 - LEAST_BESIDE) < image.offsetWidth;
}

/** Where the width of a picture has given way, its height must follow, and the links that lie on it. */
export function fitPictures(elements: readonly HTMLElement[]): void {
  const images = elements.filter((element) => element instanceof HTMLImageElement);
  const misshapen = images.filter(isOutOfShape);
  const alone = images.filter(leavesNoRoomBeside);
  // Beside a text, a flexible row would stretch it again.
  for (const image of misshapen) restyle(image, { height: 'auto', 'align-self': 'center' });
  for (const image of alone) restyle(image, { float: 'none', display: 'block' });
  for (const image of images.filter(({ useMap }) => useMap)) fitLinks(image);
}

function fitLinks(image: HTMLImageElement): void {
  const scale =
    image.offsetWidth / (Number.parseFloat(image.getAttribute('width') ?? '') || image.naturalWidth);
  if (!scale) return;
  for (const area of findElements(`map[name="${CSS.escape(image.useMap.slice(1))}"] area`)) {
    const coords = ownCoords.get(area) ?? area.getAttribute('coords') ?? '';
    ownCoords.set(area, coords);
    area.setAttribute(
      'coords',
      coords.replace(/[\d.]+/g, (length) => String(Number(length) * scale)),
    );
  }
}
