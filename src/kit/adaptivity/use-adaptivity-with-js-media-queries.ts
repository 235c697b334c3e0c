/*
 * Settles the adaptivity values in code, for a component that can't leave the choice to a style
 * sheet. Values from the context win. Missing width and height levels come from media query lists,
 * which `useViewLevels` reads on mount and again on change events, and the sizes and the desktop
 * flag are derived from the merged levels.
 */
import { useEffect, useMemo, useState } from 'react';
import { useKitDom } from '../platform/dom';
import { useKitPlatform } from '../platform/kit-config';
import { getInputCapabilities } from '../platform/start-up-facts';
import { useAdaptivityValues } from './adaptivity-context';
import {
  addQueryChangeListener,
  getMediaQueryLists,
  type MediaQueryLists,
  removeQueryChangeListener,
} from './media-query-lists';
import {
  decideIsDesktop,
  decideSizeX,
  decideSizeY,
  type SizeType,
  type ViewHeight,
  type ViewWidth,
  viewHeightFromQueries,
  viewWidthFromQueries,
} from './size-rules';

export interface DecidedAdaptivity {
  viewWidth: ViewWidth;
  viewHeight: ViewHeight;
  sizeX: SizeType;
  sizeY: SizeType;
  hasPointer: boolean;
  hasHover: boolean;
  /**
   * The type follows `decideIsDesktop`; as the width and the pointer are both settled here, its
   * null case is not reached.
   */
  isDesktop: boolean | null;
}

const MEDIA_LIBRARY_URL = 'https://www.npmjs.com/package/react-responsive';

/** For controls that must choose in code; where a class can choose, prefer `useAdaptivityClasses`. */
export function useAdaptivityWithJSMediaQueries(): DecidedAdaptivity {
  const dom = useKitDom();
  if (!dom.document) reportMissingPage();

  const given = useAdaptivityValues();
  const platform = useKitPlatform();
  const queries = getMediaQueryLists(dom.window);
  const levels = useViewLevels(queries, given.viewWidth, given.viewHeight);
  // A given level is used in the very render that brings it, without waiting for the state in
  // `useViewLevels`.
  const viewWidth = given.viewWidth ?? levels.viewWidth;
  const viewHeight = given.viewHeight ?? levels.viewHeight;

  return useMemo(() => {
    // Settled first, because `sizeY` and `isDesktop` both depend on it. Given levels steer the
    // derived sizes too: a given width of 2 makes `sizeX` compact on a wide screen, unless `sizeX`
    // is given as well.
    const hasPointer = given.hasPointer ?? getInputCapabilities().hasMouse;
    return {
      viewWidth,
      viewHeight,
      hasPointer,
      hasHover: given.hasHover ?? getInputCapabilities().hasHover,
      sizeX: given.sizeX ?? decideSizeX(viewWidth),
      sizeY: given.sizeY ?? decideSizeY(viewWidth, viewHeight, hasPointer),
      isDesktop: decideIsDesktop(viewWidth, viewHeight, hasPointer, platform),
    };
  }, [given, platform, viewWidth, viewHeight]);
}

function useViewLevels(queries: MediaQueryLists, givenWidth?: ViewWidth, givenHeight?: ViewHeight) {
  const [levels, setLevels] = useState(() => readLevels(queries, givenWidth, givenHeight));

  useEffect(() => {
    const { desktopPlus, tablet, smallTablet, mobile, mediumHeight, mobileLandscapeHeight } = queries;
    // An axis with a given level is not watched, since no query could change the result; with both
    // given, no listener is added.
    const watched = [
      ...(givenWidth === undefined ? [desktopPlus, tablet, smallTablet, mobile] : []),
      ...(givenHeight === undefined ? [mediumHeight, mobileLandscapeHeight] : []),
    ];
    const update = () =>
      setLevels((current) => {
        // Reads the queries afresh instead of using the event, so if one resize flips two queries,
        // the second call finds equal levels. Returning the current object then spares a render
        // that a new object would cause.
        const next = readLevels(queries, givenWidth, givenHeight);
        const isSame = next.viewWidth === current.viewWidth && next.viewHeight === current.viewHeight;
        return isSame ? current : next;
      });
    for (const query of watched) addQueryChangeListener(query, update);
    // Closes over the same list and the same `update`, so exactly the listeners that were added
    // are removed.
    return () => {
      for (const query of watched) removeQueryChangeListener(query, update);
    };
  }, [queries, givenWidth, givenHeight]);

  return levels;
}

const readLevels = (queries: MediaQueryLists, givenWidth?: ViewWidth, givenHeight?: ViewHeight) => ({
  viewWidth: givenWidth ?? viewWidthFromQueries(queries),
  viewHeight: givenHeight ?? viewHeightFromQueries(queries),
});

function reportMissingPage() {
  // biome-ignore lint/suspicious/noConsole: for the developer who draws outside a browser.
  console.error(
    [
      '[useAdaptivityWithJSMediaQueries] Похоже, вы пытаетесь использовать хук вне браузера.',
      'Постарайтесь этого избегать, чтобы не было ошибок при гидратации: при SSR нет информации о размерах экрана.',
      `Используйте CSS Media Query или библиотеку по типу ${MEDIA_LIBRARY_URL}`,
    ].join('\n\n'),
  );
}
