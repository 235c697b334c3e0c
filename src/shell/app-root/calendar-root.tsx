import { useEffect, useState } from 'react';
import { reportStalvoSolutionAvailable } from '@/client/anti-bot';
import { coreKeeperAppReady } from '@/foundation/page';
import { MailCoreBridge } from '@/storage/bridge';
import { FirstScreen } from '../first-screen/first-screen';
import { initApp, type StartResult } from '../start-up/init-app';
import { preparePage } from '../start-up/prepare-page';
import { showLoadError } from '../start-up/show-load-error';
import { AppFrame } from './app-frame';

let start: Promise<StartResult> | undefined;

/** The app behind the page: it starts once, and shows nothing before it has. */
export default function CalendarRoot() {
  const [result, setResult] = useState<StartResult>();
  useEffect(() => {
    // React mounts twice in development; the start belongs to the page.
    start ??= startPage();
    start.then(setResult).catch(reportFailedStart);
  }, []);
  return result ? (
    <AppFrame>
      <FirstScreen client={result.client} />
    </AppFrame>
  ) : null;
}

async function startPage(): Promise<StartResult> {
  preparePage();
  const starting = initApp();
  reportStalvoSolutionAvailable();
  return starting;
}

function reportFailedStart(error: unknown): void {
  coreKeeperAppReady(error);
  // The native app holds its spinner over the page, and would do so for ever.
  MailCoreBridge.get().initializeApp();
  showLoadError();
}
