export interface BackgroundSize {
  width: number;
  height: number;
  /** The least viewport from which it applies: reaching one of the two is enough. */
  minWidth: number;
  minHeight: number;
}

/** Addresses by the name of their size, and under `default` the one for the present viewport. */
export type AdaptiveImages = Readonly<Record<string, string | undefined>>;

export const BACKGROUND_SIZES: readonly BackgroundSize[] = [
  { width: 1050, height: 656, minWidth: 0, minHeight: 0 },
  { width: 1280, height: 800, minWidth: 1051, minHeight: 657 },
  { width: 1440, height: 900, minWidth: 1281, minHeight: 801 },
  { width: 1680, height: 1050, minWidth: 1441, minHeight: 901 },
  { width: 1920, height: 1200, minWidth: 1681, minHeight: 1051 },
  { width: 2560, height: 1600, minWidth: 1921, minHeight: 1201 },
];

export const getSizeName = ({ width, height }: BackgroundSize) => `${width}x${height}`;

export function withDefaultImage(images: AdaptiveImages): AdaptiveImages {
  const fitting = BACKGROUND_SIZES.filter(
    ({ minWidth, minHeight }) => minWidth <= window.innerWidth || minHeight <= window.innerHeight,
  );
  return { ...images, default: fitting.map((size) => images[getSizeName(size)]).pop() };
}

/** Later rules win. The default picture lies beneath, so that a resized window is never bare while it loads another. */
export function createBackgroundRules(themeId: string, images: AdaptiveImages): string {
  return BACKGROUND_SIZES.map((size) =>
    [
      `@media (min-width: ${size.minWidth}px), (min-height: ${size.minHeight}px) {`,
      `body.theme-${themeId} .application-mail {`,
      `background-image:url(${images[getSizeName(size)]}),url(${images.default});`,
      `background-size: ${size.width}px ${size.height}px;`,
      '}}',
    ].join(''),
  ).join('');
}
