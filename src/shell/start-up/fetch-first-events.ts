import { ASKED_AHEAD, type GraphqlClient } from '@/client/graphql';
import { FetchEvents } from '@/client/graphql/documents';
import { getEventsVariables } from '@/client/models';
import { isSharedCalendarTokenMode } from '@/client/page';
import { TouchViewMode } from '@/config';
import { FETCH_ONLY_SHOWN_CALENDARS, FOUNDATION_ENABLED, IS_TOUCH } from '@/config/constants';
import { getToday } from '@/config/user-time';
import { sleep } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { getDateAndViewFromPath, locationService, routes } from '@/navigation';
import { viewModeState } from '@/ui/state';
import { getMoments, getVisibleInterval } from '@/ui/view-state';

/** Somebody with a quick network sees no empty page first. Everybody else hardly waits longer for it. */
const LONGEST_WAIT_MS = 100;

/**
 * Sends the agenda's own question while the page is still starting; once it is there, the agenda finds it answered.
 * Not for those who have events from the last time: these show at once.
 */
export async function fetchFirstEvents(client: GraphqlClient): Promise<void> {
  if (!IS_TOUCH || FOUNDATION_ENABLED || FETCH_ONLY_SHOWN_CALENDARS || isSharedCalendarTokenMode) return;
  const { pathname } = locationService;
  const { date, view = pathname === routes.templates.root && viewModeState.get().touchViewMode } =
    getDateAndViewFromPath(pathname);
  if (view !== TouchViewMode.AGENDA || client.extract().ROOT_QUERY?.events) return;
  const variables = getEventsVariables(getMoments(getVisibleInterval(view, date ?? getToday())));
  const context = { [ASKED_AHEAD]: true };
  const answer = client.query({ query: FetchEvents, variables, context, fetchPolicy: 'network-only' });
  await Promise.race([answer.catch(noop), sleep(LONGEST_WAIT_MS)]);
}
