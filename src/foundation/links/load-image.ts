/** False when the picture has failed, or takes longer. */
export function loadImage(src: string, limitMs: number): Promise<boolean> {
  return new Promise((resolve) => {
    setTimeout(resolve, limitMs, false);
    Object.assign(new Image(), { onload: () => resolve(true), onerror: () => resolve(false), src });
  });
}
