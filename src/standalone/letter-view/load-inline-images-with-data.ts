import { findAll, trace } from './letter-page';
import { requestLayout } from './renderer';

/** The letter's own pictures, one after the other: each is a request that the native side must answer. */
export function loadInlineImagesWithData(): void {
  const images = findAll<HTMLImageElement>('img[data-src*="/cgi-bin/letterpart"]');
  trace(`load deffered inline images: ${images.length}`);

  const load = (index: number): void => {
    const image = images[index];
    if (!image) {
      requestLayout();
      trace('load all images, call contentLoaded');
      contentLoaded();
      return;
    }
    const goOn = (): void => {
      image.removeEventListener('load', goOn);
      image.removeEventListener('error', goOn);
      load(index + 1);
    };
    image.addEventListener('load', goOn);
    image.addEventListener('error', goOn);
    // Among hidden quotes, a lazy one would never begin, and the others wait for it.
    image.loading = 'eager';
    image.src = image.dataset.src ?? '';
  };
  load(0);
}
