/*
 * Turns the state of media queries into ordered width and height levels, and such levels into
 * decisions: compact or regular on each axis, desktop or not. Nothing here subscribes or stores
 * anything, so a caller has to ask again when a query changes.
 */
import type { KitPlatform } from '../platform/kit-config';
import type { MediaQueryLists } from './media-query-lists';

export const SizeType = { COMPACT: 'compact', REGULAR: 'regular' } as const;
export type SizeType = (typeof SizeType)[keyof typeof SizeType];

/** Ordered: a wider view has the greater number. */
export const ViewWidth = { BELOW_MOBILE: 1, MOBILE: 2, SMALL_TABLET: 3, TABLET: 4, DESKTOP: 5 } as const;
export type ViewWidth = (typeof ViewWidth)[keyof typeof ViewWidth];

export const ViewHeight = { SHORT: 1, MOBILE_LANDSCAPE: 2, MEDIUM: 3 } as const;
export type ViewHeight = (typeof ViewHeight)[keyof typeof ViewHeight];

export function viewWidthFromQueries(queries: MediaQueryLists): ViewWidth {
  // The widest query is asked first and the first match wins, so several matches at once give the
  // greatest level.
  if (queries.desktopPlus.matches) return ViewWidth.DESKTOP;
  if (queries.tablet.matches) return ViewWidth.TABLET;
  if (queries.smallTablet.matches) return ViewWidth.SMALL_TABLET;
  if (queries.mobile.matches) return ViewWidth.MOBILE;
  return ViewWidth.BELOW_MOBILE;
}

export function viewHeightFromQueries(queries: MediaQueryLists): ViewHeight {
  if (queries.mediumHeight.matches) return ViewHeight.MEDIUM;
  if (queries.mobileLandscapeHeight.matches) return ViewHeight.MOBILE_LANDSCAPE;
  return ViewHeight.SHORT;
}

export function decideSizeX(viewWidth: ViewWidth): SizeType {
  return viewWidth <= ViewWidth.MOBILE ? SizeType.COMPACT : SizeType.REGULAR;
}

export function decideSizeY(viewWidth?: ViewWidth, viewHeight?: ViewHeight, hasPointer?: boolean): SizeType {
  // An unknown argument never makes the size compact: (5, 3, true) is compact, (5, 3) is regular,
  // and (2, 1) is compact for its SHORT height alone.
  const isWideWithPointer = viewWidth !== undefined && viewWidth >= ViewWidth.SMALL_TABLET && hasPointer;
  return isWideWithPointer || viewHeight === ViewHeight.SHORT ? SizeType.COMPACT : SizeType.REGULAR;
}

/** Null while too little is known to decide. */
export function decideIsDesktop(
  viewWidth?: ViewWidth,
  viewHeight?: ViewHeight,
  hasPointer?: boolean,
  platform?: KitPlatform,
): boolean | null {
  if (platform === 'tesmarcom') return true;
  // The width and one of the other two facts are enough: width 3 with height 3 gives true, with
  // height 2 false, and alone null.
  if (viewWidth === undefined || (hasPointer === undefined && viewHeight === undefined)) return null;
  const isTall = viewHeight !== undefined && viewHeight >= ViewHeight.MEDIUM;
  return viewWidth >= ViewWidth.SMALL_TABLET && (hasPointer === true || isTall);
}
