import { useEffect, useState } from 'react';
import { useLocation } from 'react-router';
import { useInboxBadgeCount } from '@/client/inbox';
import { getAppSource, superappConfig } from '@/config';
import {
  DISABLE_TUTORIAL,
  NEW_PUBLIC_CALENDARS_VIEW_TOUCH,
  NEW_PUBLIC_CALENDARS_VIEW_TOUCH_IN_TUTORIAL,
} from '@/config/constants';
import { locationService, routes, useVisit, VisitContext } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { AppLogger } from '@/telemetry/logger';
import { useAmpEventOpening } from '../amp/use-amp-event-opening';
import type { TutorialRedirectProps } from '../page-props';
import { touchPageRegistry } from '../page-registry';

/** What goes on behind every page. It stands before them, and so sees the address before any of them changes it. */
export function Hooks() {
  useLocationChangeLog();
  useHideSpinner();
  useInboxBadgeCount();
  // What the start has begun leaves a user alone who has gone on by then.
  const shownVisit = useVisit();
  const [start] = useState(shownVisit);
  const isOpeningEvent = useAmpEventOpening();
  const { TutorialRedirect } = touchPageRegistry;
  // Whoever comes for an event gets it, and the tutorial at the next start.
  if (isOpeningEvent) return null;
  return (
    <VisitContext value={start}>
      <TutorialRedirect {...getTutorialRedirect()} />
    </VisitContext>
  );
}

function useLocationChangeLog(): void {
  const location = useLocation();
  // biome-ignore lint/correctness/useExhaustiveDependencies: one line for each location of the router.
  useEffect(() => {
    AppLogger.get().info('[useLocationChangeLog#useEffect] location change', { l: locationService.href });
  }, [location]);
}

function useHideSpinner(): void {
  useEffect(() => {
    AppLogger.get().info('[useHideSpinner#useEffect] hide spinner on app load');
    MailCoreBridge.get().hideSpinner();
  }, []);
}

function getTutorialRedirect(): TutorialRedirectProps {
  const isCatalog = NEW_PUBLIC_CALENDARS_VIEW_TOUCH && NEW_PUBLIC_CALENDARS_VIEW_TOUCH_IN_TUTORIAL;
  const target = isCatalog ? routes.publicCalendars : routes.tutorial;
  return {
    location: target.getLocation(false, getAppSource()),
    autoSkip: superappConfig.SKIP_TUTORIAL || DISABLE_TUTORIAL,
    excludedPaths: [routes.create.templatePath, target.templatePath],
  };
}
