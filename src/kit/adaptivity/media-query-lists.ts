import { MEDIA_QUERIES } from './breakpoints';

export type QueryChangeHandler = (event: MediaQueryListEvent) => void;

export interface MediaQueryLists {
  desktopPlus: MediaQueryList;
  smallTabletPlus: MediaQueryList;
  tablet: MediaQueryList;
  smallTablet: MediaQueryList;
  mobile: MediaQueryList;
  mediumHeight: MediaQueryList;
  mobileLandscapeHeight: MediaQueryList;
}

export const REDUCED_MOTION_QUERY = 'screen and (prefers-reduced-motion: reduce)';

const nothing = () => {};

/** Stands in for a query where there is no window to ask. */
export function neverMatchingQuery(media: string): MediaQueryList {
  return {
    media,
    matches: false,
    onchange: null,
    addEventListener: nothing,
    removeEventListener: nothing,
    addListener: nothing,
    removeListener: nothing,
    dispatchEvent: () => false,
  };
}

/**
 * Older browsers know only addListener on these objects.
 */
export function addQueryChangeListener(query: MediaQueryList, handler: QueryChangeHandler): void {
  if (typeof query.addEventListener === 'function') query.addEventListener('change', handler);
  else query.addListener(handler);
}

/**
 * Makes the same choice as the adding side, so a handler is removed by the method that matches the
 * one that added it.
 */
export function removeQueryChangeListener(query: MediaQueryList, handler: QueryChangeHandler): void {
  if (typeof query.removeEventListener === 'function') query.removeEventListener('change', handler);
  else query.removeListener(handler);
}

/**
 * The caller supplies the evaluation, which lets tests answer for a made-up screen.
 */
export function createMediaQueryLists(evaluate: (query: string) => MediaQueryList): MediaQueryLists {
  return {
    desktopPlus: evaluate(MEDIA_QUERIES.DESKTOP_PLUS),
    smallTabletPlus: evaluate(MEDIA_QUERIES.SMALL_TABLET_PLUS),
    tablet: evaluate(MEDIA_QUERIES.TABLET),
    smallTablet: evaluate(MEDIA_QUERIES.SMALL_TABLET),
    mobile: evaluate(MEDIA_QUERIES.MOBILE),
    mediumHeight: evaluate(MEDIA_QUERIES.MEDIUM_HEIGHT),
    mobileLandscapeHeight: evaluate(MEDIA_QUERIES.MOBILE_LANDSCAPE_HEIGHT),
  };
}

/**
 * Weak keys let a closed window be collected together with its lists.
 */
const listsByWindow = new WeakMap<Window, MediaQueryLists>();

export function getMediaQueryLists(view: Window | undefined): MediaQueryLists {
  // Not cached, as there is no window to serve as a key.
  if (!view) return createMediaQueryLists(neverMatchingQuery);
  let lists = listsByWindow.get(view);
  if (!lists) {
    // The lists are live, so one set stays correct when the window is resized.
    lists = createMediaQueryLists((query) => view.matchMedia?.(query) ?? neverMatchingQuery(query));
    listsByWindow.set(view, lists);
  }
  return lists;
}
