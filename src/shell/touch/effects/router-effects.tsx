/*
 * Mounts the hooks that work beside the pages in one component that renders nothing. The late
 * effects are kept apart: they are imported dynamically once there is idle time, and receive the
 * steering function from here.
 */
import { useEffect } from 'react';
import { runWhenIdle } from '@/foundation/async';
import { logFailure } from '@/telemetry/logger';
import { useSteering } from '@/ui/modals';
import { useLastSessionNotice } from '../last-session/use-last-session-notice';
import { useViewFollowsStorage, useViewFollowsToday } from '../router/redirects';
import { useTimezoneCheckTrigger } from '../timezone/use-timezone-check-trigger';
import { useUserTimezoneSync } from '../timezone/use-user-timezone-sync';
import { useVisualViewport } from '../viewport/use-visual-viewport';
import { useHashDeepLinks } from './use-hash-deep-links';
import { useSharedCalendarStatusToast } from './use-shared-calendar-status-toast';
import { useSuperAppRPC } from './use-super-app-rpc';

/** The effects of the router, apart from it so that their state draws no page again. */
export function RouterEffects() {
  useSharedCalendarStatusToast();
  useHashDeepLinks();
  useSuperAppRPC();
  useUserTimezoneSync(useTimezoneCheckTrigger());
  useViewFollowsStorage();
  useViewFollowsToday();
  useVisualViewport();
  useLastSessionNotice();
  useLateEffects();
  return null;
}

/** Of no use before the first screen is there. */
function useLateEffects(): void {
  const steer = useSteering();
  useEffect(() => {
    // Nothing is undone when the effect runs again, and startLateEffects adds listeners to the
    // document, so steer has to keep its identity between renders. The catch takes a failed import
    // as well as an error thrown while starting.
    runWhenIdle(async () => (await import('./late-effects')).startLateEffects(steer)).catch(
      logFailure('[useLateEffects] not loaded'),
    );
  }, [steer]);
}
