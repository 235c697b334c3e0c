/*
 * Draws the category that the selected path leads to. Calendars listed on the node and folders
 * below it are checked separately, so a category with both shows its calendars first, and one with
 * neither shows nothing. Folders get the function that moves the path on.
 */
import { useGlobalStateSelector } from '@/foundation/state/react';
import { PublicCalendars } from './public-calendars';
import { selectCurrentCategory } from './public-calendars-state';
import { PublicCategories } from './public-categories';
import { useCatalogPathParam } from './use-catalog-path';

/** What the open category holds: folders, calendars, or both. */
export function CurrentCategory({ noBackground = false }: { noBackground?: boolean }) {
  const { category, isTerminate } = useGlobalStateSelector(selectCurrentCategory);
  const { updatePathGetParam } = useCatalogPathParam();

  return (
    <>
      {isTerminate && <PublicCalendars node={category} noBackground={noBackground} />}
      {Object.keys(category.children).length > 0 && (
        <PublicCategories goToCategory={updatePathGetParam} noBackground={noBackground} />
      )}
    </>
  );
}
