import { useEffect, useState } from 'react';
import { reportStalvoSolutionAvailable } from '@/client/anti-bot';
import { getAppSource } from '@/config';
import { canReload, coreKeeperAppReady } from '@/foundation/page';
import { isNativeFragment, normalizeStartLocation } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { useBackButton } from '@/ui/native';
import { DefaultErrorBoundary, ErrorBoundaryFallback } from '../error-boundary';
import { bootstrapTheme } from '../start-up/appearance/bootstrap-theme';
import { startStyledTitles } from '../start-up/engagement/start-styled-titles';
import { initApp, type StartResult } from '../start-up/init-app';
import { exposeInspectionTools, preparePage } from '../start-up/prepare-page';
import { leaveRootAtStart } from '../touch';
import { AppFrame } from './app-frame';
import { LazyTouchApp } from './lazy-touch-app';

type Start = StartResult | 'failed';

let start: Promise<Start> | undefined;

/** The app behind the page: it starts once, and shows nothing before it has. */
export default function CalendarRoot() {
  const [result, setResult] = useState<Start>();
  useEffect(() => {
    // React mounts twice in development; the start belongs to the page.
    start ??= startPage().catch(reportFailedStart);
    void start.then(setResult);
  }, []);
  // Whoever tires of waiting for the first screen may leave, too. After the start, which sets the bridge up.
  useBackButton();

  if (!result) return null;
  if (result === 'failed') return <ErrorBoundaryFallback resetError={startAnew} />;
  return (
    <DefaultErrorBoundary>
      <AppFrame>
        <LazyTouchApp client={result.client} />
      </AppFrame>
    </DefaultErrorBoundary>
  );
}

async function startPage(): Promise<StartResult> {
  preparePage();
  const starting = initApp();
  // A start has idle moments of its own, in which it waits for the native side.
  void starting.then(exposeInspectionTools, exposeInspectionTools);
  void LazyTouchApp.preload();
  reportStalvoSolutionAvailable();
  const result = await starting;
  // The native side may have steered the page since, and the router would take that for a path without a page.
  if (isNativeFragment()) normalizeStartLocation();
  leaveRootAtStart();
  startStyledTitles();
  return result;
}

/** A page starts only once. */
async function startAnew(): Promise<void> {
  if (await canReload()) window.location.reload();
}

function reportFailedStart(error: unknown): 'failed' {
  coreKeeperAppReady(error);
  // The start may have failed before the page had its colours.
  void bootstrapTheme({ source: getAppSource() });
  // The native app holds its spinner over the page, and would do so for ever.
  MailCoreBridge.get().initializeApp();
  MailCoreBridge.get().hideSpinner();
  return 'failed';
}
