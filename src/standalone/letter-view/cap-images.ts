import type { HorizontalBounds } from './horizontal-bounds';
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
      return { image, limit, width: image.offsetWidth || limit };
    });
  for (const { image, limit, width } of measured) {
    trace(`transform img ${bounds.remaining} origin${width}`);
    if (width >= limit) restyle(image, { 'max-width': `${limit}px`, height: 'auto' });
  }
}
