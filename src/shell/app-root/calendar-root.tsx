import { useEffect, useState } from 'react';
import { coreKeeperAppReady } from '@/foundation/page';
import { initApp } from '../start-up/init-app';
import { FirstScreen } from './first-screen';

let start: Promise<void> | undefined;

/** The app behind the page: it starts once, and shows nothing before it has. */
export default function CalendarRoot() {
  const [isStarted, setIsStarted] = useState(false);
  useEffect(() => {
    // React mounts twice in development; the start belongs to the page.
    start ??= initApp();
    start.then(() => setIsStarted(true)).catch(coreKeeperAppReady);
  }, []);
  return isStarted ? <StartedApp /> : null;
}

function StartedApp() {
  useEffect(() => coreKeeperAppReady(), []);
  return <FirstScreen />;
}
