/*
 * Decides once per mount whether to take the user to the tutorial, and renders nothing. The user
 * is requested from the network; when the answer arrives, the effect marks the check as done and
 * goes on only if the tutorial state is START_SCREEN. With autoSkip the tutorial is completed in
 * the background instead of being opened.
 */
import { useApolloClient } from '@apollo/client/react';
import { useEffect, useState } from 'react';
import { matchPath, useLocation, useNavigate } from 'react-router';
import { FROM_SERVER } from '@/client/graphql';
import { UserQuery } from '@/client/graphql/documents';
import { useCurrentUser } from '@/client/models';
import { TutorialState } from '@/config';
import { NEW_PUBLIC_CALENDARS_VIEW_TOUCH_IN_TUTORIAL } from '@/config/constants';
import { useLatestCallback } from '@/foundation/state/react';
import { hasUnsaved, isFormPage, useVisit } from '@/navigation';
import type { TutorialRedirectProps } from '@/shell/touch';
import { getVexor } from '@/telemetry/radar';
import { sidebarOpenAtom } from '@/ui/state';
import { setTutorialMode } from '../catalog/public-calendars-state';
import { completeTutorial } from '../catalog/save-public-calendars-batch';

/**
 * Once in the page's life, leads a new user to the tutorial. Whoever has come for something else, such as an event that
 * they are invited to, or has gone on meanwhile, gets it at the next start.
 */
function useTutorialRedirect(
  location: string,
  autoSkip: boolean,
  excludedPaths: readonly string[] = [],
): void {
  const client = useApolloClient();
  const navigate = useNavigate();
  const { pathname } = useLocation();
  const start = useVisit();
  // The initializer runs once, so only the first pathname is compared with the excluded paths. A
  // match counts as done: the query is skipped, and later navigation does not revive the check.
  const [isDone, setIsDone] = useState(() => excludedPaths.some((path) => matchPath(path, pathname)));
  const { user, loading, loaded } = useCurrentUser(UserQuery, {
    fetchPolicy: 'network-only',
    skip: isDone,
    context: FROM_SERVER,
  });

  const startTutorial = useLatestCallback(() => {
    if (autoSkip) {
      completeTutorial(client).then(
        () => getVexor().send('tutorial_auto_skip_success'),
        () => getVexor().send('tutorial_auto_skip_failed'),
      );
      return;
    }
    // The user may have moved on while the query was running. As isDone is already set, a redirect
    // dropped here is not tried again during this mount.
    if (!start.isShown() || isFormPage() || hasUnsaved() || sidebarOpenAtom.get()) return;
    // Replacing the history entry keeps the back button from returning to the page that
    // redirected.
    void navigate(location, { replace: true });
    if (NEW_PUBLIC_CALENDARS_VIEW_TOUCH_IN_TUTORIAL) void setTutorialMode(true);
    getVexor().send('tutorial_open');
  });

  useEffect(() => {
    if (isDone || loading || !loaded) return;
    // Closes the check whatever the state turns out to be, so a later change of the user cannot
    // start the tutorial again.
    setIsDone(true);
    if (user.tutorial === TutorialState.START_SCREEN) startTutorial();
  }, [isDone, loading, loaded, user.tutorial, startTutorial]);
}

export function TutorialRedirect({ location, autoSkip, excludedPaths }: TutorialRedirectProps) {
  useTutorialRedirect(location, autoSkip, excludedPaths);
  return null;
}
