/** Device-independent pixels. */
const BREAKPOINTS = {
  DESKTOP: 1280,
  TABLET: 1024,
  SMALL_TABLET: 768,
  MOBILE: 320,
  MOBILE_LANDSCAPE_HEIGHT: 415,
  MEDIUM_HEIGHT: 720,
} as const;

// Browsers scale pages to fractions of a pixel, so a range ends just below the next one.
const below = (size: number) => Number((size - 0.1).toFixed(2));

const widthPlus = (width: number) => `(min-width: ${width}px)`;
/**
 * For 768 this gives 767.9px, which leaves 768 itself to the next range.
 */
const widthMinus = (width: number) => `(max-width: ${below(width)}px)`;
/**
 * From 1024 to 1280 it reads '(min-width: 1024px) and (max-width: 1279.9px)'.
 */
const widthHalfInterval = (from: number, to: number) => `${widthPlus(from)} and ${widthMinus(to)}`;
const heightPlus = (height: number) => `(min-height: ${height}px)`;
const heightMinus = (height: number) => `(max-height: ${below(height)}px)`;
/** @public */
export const heightHalfInterval = (from: number, to: number) => `${heightPlus(from)} and ${heightMinus(to)}`;

/**
 * Queries without an upper bound overlap: a width of 1300 meets both DESKTOP_PLUS and
 * SMALL_TABLET_PLUS, and a height of 800 meets both height queries. Whoever turns them into a
 * single level must ask for the larger bound first.
 */
export const MEDIA_QUERIES = {
  DESKTOP_PLUS: widthPlus(BREAKPOINTS.DESKTOP),
  TABLET: widthHalfInterval(BREAKPOINTS.TABLET, BREAKPOINTS.DESKTOP),
  SMALL_TABLET_PLUS: widthPlus(BREAKPOINTS.SMALL_TABLET),
  SMALL_TABLET: widthHalfInterval(BREAKPOINTS.SMALL_TABLET, BREAKPOINTS.TABLET),
  MOBILE: widthHalfInterval(BREAKPOINTS.MOBILE, BREAKPOINTS.SMALL_TABLET),
  MEDIUM_HEIGHT: heightPlus(BREAKPOINTS.MEDIUM_HEIGHT),
  MOBILE_LANDSCAPE_HEIGHT: heightPlus(BREAKPOINTS.MOBILE_LANDSCAPE_HEIGHT),
};
