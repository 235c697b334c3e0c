import { type ComponentType, useEffect, useState } from 'react';
import { coreKeeperAppReady } from '@/foundation/page';
import { applyOstrelSegmentsToVexor } from './apply-ostrel-segments-to-vexor';
import { checkNoInjectedConfigError } from './check-no-injected-config-error';
import { importFeatureSources } from './import-feature-sources';
import { LoadFailure } from './load-failure';

let loading: Promise<ComponentType> | undefined;

/** The calendar's page in a packaged document. */
export function BundleIndexPage() {
  const [AppIndex, setAppIndex] = useState<ComponentType>();
  loading ??= initBundlePage();
  // By hand: `lazy` would have React hold the calendar back for 300 ms, as it does with whatever follows a fallback.
  useEffect(() => void loading?.then((component) => setAppIndex(() => component)), []);
  return AppIndex ? <AppIndex /> : null;
}

function initBundlePage(): Promise<ComponentType> {
  checkNoInjectedConfigError({ appCfg: true, features: true });
  importFeatureSources();
  applyOstrelSegmentsToVexor();
  // The calendar reads its flags as constants, so it may load only when every source is in.
  return import('@/shell/app-root/calendar-root').then((module) => module.default, toLoadFailure);
}

function toLoadFailure(error: unknown): ComponentType {
  coreKeeperAppReady(error);
  return LoadFailure;
}
