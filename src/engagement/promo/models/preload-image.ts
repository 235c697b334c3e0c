import { resolveValue, type ValueOrGetter } from '@/foundation/functions';
import { loadImage } from '@/foundation/links';

const SECURE_ADDRESS = /^(?:https:)?\/\/[^\s/]+\.[^\s]+$/;

/** False when the image failed or took too long. Other addresses than secure ones are not waited for. */
export async function preloadImage(image: { src: ValueOrGetter<string>; timeout: number }): Promise<boolean> {
  const address = resolveValue(image.src);
  return !SECURE_ADDRESS.test(address) || loadImage(address, image.timeout);
}
