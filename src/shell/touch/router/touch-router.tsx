/*
 * Lays out the whole screen around the router's location. Header rows appear by matching the path
 * against their lists, apart from the page itself, which comes from the route table. Two routes
 * are added to that table here, one for the root and one for all unknown paths, and both lead on
 * to another address.
 */
import { memo, type ReactElement, useState } from 'react';
import { matchPath, useLocation, useRoutes } from 'react-router';
import { MAIN_TOUCH_CONTAINER_ID, superappConfig } from '@/config';
import { IS_TABLET_FEATURE, TOUCH_HEADER_ENABLED } from '@/config/constants';
import { routes } from '@/navigation';
import { lazyComponent } from '@/shell/lazy';
import { PageSkeleton } from '@/ui/elements';
import { Hooks } from '../effects/hooks';
import { RouterEffects } from '../effects/router-effects';
import { FORM_HEADER_PATHS, TABLET_HEADER_PATHS, VIEW_HEADER_PATHS } from '../header/header-paths';
import { touchPageRegistry } from '../page-registry';
import { getPageRoutes } from './page-routes';
import { RedirectToRoot, RootRedirect } from './redirects';
import styles from './touch-router.module.css';

const TouchFormHeader = lazyComponent(
  async () => (await import('../header/touch-form-header')).TouchFormHeader,
);

/** The screen: the header rows where the native app draws none, the page of the location, and the sidebar. */
export const TouchRouter = memo(function TouchRouter() {
  // Without props, memo spares this frame a new render when its parent has one. A change of
  // location still gets through, since OnPaths and Pages read it with their own hooks.
  const { Sidebar, TabletViewHeader, ViewHeaderWithAddButton } = touchPageRegistry;
  // Both must hold: the feature is switched on and the device is a tablet.
  const isTablet = IS_TABLET_FEATURE && superappConfig.IS_TABLET;
  return (
    <div id={MAIN_TOUCH_CONTAINER_ID} className={styles.container}>
      <div className={styles.app}>
        <Hooks />
        {TOUCH_HEADER_ENABLED && (
          <OnPaths paths={VIEW_HEADER_PATHS}>
            <ViewHeaderWithAddButton />
          </OnPaths>
        )}
        {TOUCH_HEADER_ENABLED && (
          <OnPaths paths={FORM_HEADER_PATHS}>
            <TouchFormHeader />
          </OnPaths>
        )}
        {isTablet && (
          <OnPaths paths={TABLET_HEADER_PATHS}>
            <TabletViewHeader />
          </OnPaths>
        )}
        <main className={styles.page}>
          <Pages />
          <PageSkeleton />
        </main>
        <Sidebar />
        <RouterEffects />
      </div>
    </div>
  );
});

/**
 * A plain string pattern has to match the whole path, not just its beginning. While none does, the
 * header is not mounted.
 */
function OnPaths({ paths, children }: { paths: readonly string[]; children: ReactElement }) {
  const { pathname } = useLocation();
  return paths.some((path) => matchPath(path, pathname)) ? children : null;
}

function Pages() {
  // Built once per mount, so that navigation does not make new elements for every page. The code
  // field is left out, as the router has no use for it. React Router ranks routes by how specific
  // they are, so the star takes just what nothing else matches.
  const [pageRoutes] = useState(() => [
    ...getPageRoutes().map(({ path, element }) => ({ path, element })),
    { path: routes.templates.root, element: <RootRedirect /> },
    { path: '*', element: <RedirectToRoot /> },
  ]);
  return useRoutes(pageRoutes);
}
