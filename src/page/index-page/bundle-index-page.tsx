import { lazy, Suspense } from 'react';
import { coreKeeperAppReady } from '@/foundation/page';
import { applyOstrelSegmentsToVexor } from './apply-ostrel-segments-to-vexor';
import { checkNoInjectedConfigError } from './check-no-injected-config-error';
import { importFeatureSources } from './import-feature-sources';
import { LoadFailure } from './load-failure';

/** The calendar itself. It reads its flags as constants, so it may load only when every source is in. */
const AppIndex = lazy(() => import('@/shell/app-root/calendar-root').catch(toLoadFailure));

let isInitialised = false;

/** The calendar's page in a packaged document. */
export function BundleIndexPage() {
  initBundlePage();
  return (
    <Suspense>
      <AppIndex />
    </Suspense>
  );
}

function initBundlePage(): void {
  if (isInitialised) return;
  isInitialised = true;
  checkNoInjectedConfigError({ appCfg: true, features: true });
  importFeatureSources();
  applyOstrelSegmentsToVexor();
}

function toLoadFailure(error: unknown) {
  coreKeeperAppReady(error);
  return { default: LoadFailure };
}
