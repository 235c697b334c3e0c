import { once } from 'es-toolkit';
import { isDocumentContext } from '@/foundation/page';
import { AppIndex } from './app-index';
import { applyOstrelSegmentsToVexor } from './apply-ostrel-segments-to-vexor';
import { checkNoInjectedConfigError } from './check-no-injected-config-error';
import { importFeatureSources } from './import-feature-sources';

/** The calendar's page in a packaged document. */
export function BundleIndexPage() {
  // The build draws the page too, and has no native side to be configured by.
  if (isDocumentContext()) initBundlePage();
  return <AppIndex />;
}

const initBundlePage = once((): void => {
  checkNoInjectedConfigError({ appCfg: true, features: true });
  importFeatureSources();
  applyOstrelSegmentsToVexor();
});
