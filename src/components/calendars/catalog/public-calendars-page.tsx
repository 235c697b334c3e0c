/*
 * Draws the catalogue as a page with the native toolbar and back press. Going back climbs the
 * categories one level at a time and closes the page only from the root.
 */
import { useMemo } from 'react';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { PUBLIC_CALENDARS_TITLE } from '@/navigation';
import { useSteering } from '@/ui/modals';
import { TitledNativeRoute, useBackPress, useNativeToolbarLayout, useSidebarToggle } from '@/ui/native';
import { useCloseEventForm } from '@/ui/screen';
import { skipCatalogTutorial } from './catalog-actions';
import { CurrentCategory } from './current-category';
import { selectCurrentCategory, selectTutorialMode } from './public-calendars-state';
import { PublicCalendarsWrapper } from './public-calendars-wrapper';
import { useCatalogPathParam } from './use-catalog-path';

export default function PublicCalendarsPage() {
  const { isTutorialMode } = useGlobalStateSelector(selectTutorialMode);
  const { category, isRoot } = useGlobalStateSelector(selectCurrentCategory);
  const { updatePathGetParamBack } = useCatalogPathParam();
  const close = useCloseEventForm({ needToggleSidebar: !isTutorialMode });
  const steer = useSteering();
  // The root has no data and so takes the general title.
  const title = category.data?.name ?? PUBLIC_CALENDARS_TITLE;

  // The memo keeps one route object until the title changes, instead of a new one for each render.
  useNativeToolbarLayout(useMemo(() => new TitledNativeRoute('publicCalendars', { title }), [title]));
  useSidebarToggle();
  useBackPress(false, () => {
    // Below the root nothing is closed. At the root, leaving during the tutorial also counts as
    // skipping it, and closing does not wait for that to be saved.
    if (!isRoot) return updatePathGetParamBack();
    steer(() => {
      if (isTutorialMode) skipCatalogTutorial();
      close();
    });
  });

  return (
    <PublicCalendarsWrapper>
      <CurrentCategory noBackground />
    </PublicCalendarsWrapper>
  );
}
