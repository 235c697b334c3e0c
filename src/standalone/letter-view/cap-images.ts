import { type HorizontalBounds, LEAST_SHARE } from './horizontal-bounds';
import { closest, findAll, getBox, trace } from './letter-page';
import { restyle } from './restyle';

/** Whether the room that a picture takes is known already. */
export function isSized(image: HTMLImageElement): boolean {
  const isGiven = (name: string) => !Number.isNaN(Number.parseFloat(image.getAttribute(name) ?? ''));
  return (
    image.complete ||
    (image.clientWidth > 0 && image.clientHeight > 0) ||
    (isGiven('width') && isGiven('height'))
  );
}

/** Pictures in a table are left to the scaling of the table. */
export function capImages(bounds: HorizontalBounds): void {
  const measured = findAll<HTMLImageElement>('#mail-scale-wrapper img')
    .filter((image) => !closest(image, 'table') && isSized(image))
    .map((image) => {
      const limit = Math.min(bounds.right - getBox(image).left, bounds.remaining);
      const width = image.offsetWidth || limit;
      const isTooWideToFloat = bounds.remaining - width < bounds.remaining * LEAST_SHARE;
      return { image, limit, width, isAlone: isTooWideToFloat && getComputedStyle(image).float !== 'none' };
    });
  for (const { image, limit, width, isAlone } of measured) {
    // Beside it, words would be torn apart.
    if (isAlone) restyle(image, { float: 'none', display: 'block' });
    trace(`transform img ${bounds.remaining} origin${width}`);
    if (width >= limit) restyle(image, { 'max-width': `${limit}px`, height: 'auto' });
  }
}
