const SECURE_ADDRESS = /^(?:https:)?\/\/[^\s/]+\.[^\s]+$/;

/** False when the image failed or took too long. Other addresses than secure ones are not waited for. */
export function preloadImage({
  src,
  timeout,
}: {
  src: string | (() => string);
  timeout: number;
}): Promise<boolean> {
  const address = typeof src === 'function' ? src() : src;
  if (!SECURE_ADDRESS.test(address)) return Promise.resolve(true);

  return new Promise((resolve) => {
    const image = new Image();
    const timer = setTimeout(() => settle(false), timeout);
    function settle(isLoaded: boolean): void {
      clearTimeout(timer);
      image.onload = null;
      image.onerror = null;
      resolve(isLoaded);
    }
    image.onload = () => settle(true);
    image.onerror = () => settle(false);
    image.src = address;
  });
}
