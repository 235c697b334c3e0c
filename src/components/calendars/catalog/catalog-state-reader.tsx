/*
 * Hands the open category, the tutorial flag and the actions for going up and skipping to a child
 * function, which does all the drawing.
 */
import type { ReactNode } from 'react';
import { noop } from '@/foundation/functions';
import { useGlobalStateSelector } from '@/foundation/state/react';
import type { CatalogState } from '@/shell/touch';
import { skipTutorial } from './catalog-actions';
import { selectCurrentCategory, selectTutorialMode } from './public-calendars-state';
import { useCatalogPathParam } from './use-catalog-path';

/** For the page's own header, where the native app draws none. */
export function CatalogStateReader({ children }: { children: (catalog: CatalogState) => ReactNode }) {
  const { isTutorialMode } = useGlobalStateSelector(selectTutorialMode);
  const { category, isRoot } = useGlobalStateSelector(selectCurrentCategory);
  const { updatePathGetParamBack } = useCatalogPathParam();

  // The root has no data, so categoryName is undefined there and the child function needs a title
  // of its own.
  return children({
    categoryName: category.data?.name,
    isRoot,
    isTutorial: isTutorialMode,
    goLevelUp: updatePathGetParamBack,
    // No callback is given, so this way of skipping sends no 'tutorial_skip'.
    skipTutorial: () => void skipTutorial().catch(noop),
  });
}
