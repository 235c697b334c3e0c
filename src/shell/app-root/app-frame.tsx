import { type PropsWithChildren, useEffect } from 'react';
import { BrowserRouter, HashRouter, useNavigate, useSearchParams } from 'react-router';
import { getAppSource, isBundleOrSuperapp } from '@/config';
import { ADAPTIVITY_SIZES, HASH_ROUTER_ENABLED } from '@/config/constants';
import { LOCALE } from '@/foundation/messages';
import { coreKeeperAppReady } from '@/foundation/page';
import { AdaptivityProvider, AppRoot, ConfigProvider } from '@/kit';
import { NavigationService, VisitProvider } from '@/navigation';
import { startEventsReady } from '@/telemetry/keeper';
import { useAppearance } from '@/ui/theme';
import './app-frame.css';

const Router = HASH_ROUTER_ENABLED ? HashRouter : BrowserRouter;
const [sizeX, sizeY] = ADAPTIVITY_SIZES;

/** What every screen stands in: the router and the settings of the controls. */
export function AppFrame({ children }: PropsWithChildren) {
  const appearance = useAppearance();
  const hostClass = isBundleOrSuperapp(getAppSource()) ? ' is-superapp' : '';
  return (
    <>
      <AppReadyReporter />
      {/* Screens read the address itself as well: a router that lagged behind it would have them draw two pages in one. */}
      <Router useTransitions={false}>
        <NavigationServiceBinder />
        <ConfigProvider platform="android" locale={LOCALE} appearance={appearance}>
          <AdaptivityProvider sizeX={sizeX} sizeY={sizeY} hasPointer={false}>
            <AppRoot mode="partial" className={`app-root${hostClass}`}>
              <VisitProvider>{children}</VisitProvider>
            </AppRoot>
          </AdaptivityProvider>
        </ConfigProvider>
      </Router>
    </>
  );
}

/** The app counts as ready when something of it shows; its events are still to come. */
function AppReadyReporter() {
  useEffect(() => {
    coreKeeperAppReady();
    startEventsReady();
  }, []);
  return null;
}

/** Code outside the screens navigates, too. */
function NavigationServiceBinder() {
  const navigate = useNavigate();
  const [, setSearchParams] = useSearchParams();
  NavigationService.get().assign(navigate, setSearchParams);
  return null;
}
