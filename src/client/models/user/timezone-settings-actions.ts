/*
 * Changes the zone of the user's account and keeps the settings state, the toasts and the other
 * web views in step with it. setTimezone sends the mutation under a web lock, and when that fails
 * it asks the account which city it has before it gives up. The pending handler clears the chosen
 * region, and the other two either fill in the new one or put the old one back. Changes share one
 * queue, so that they reach the server in the order of the choices.
 */
import { getApolloClient } from '@/client/graphql';
import { UserQuery } from '@/client/graphql/documents';
import { withTimeout } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { formatMessage } from '@/foundation/messages';
import { coreLoggerDispatchAPIError } from '@/foundation/page';
import { createGlobalAction } from '@/foundation/state';
import { withWebLock } from '@/storage/db';
import { timezoneSettingsState as state } from '@/ui/state';
import { NOTIFY_ERROR_TEST_IDS, NOTIFY_SUCCESS_TEST_IDS, notifyStack } from '@/ui/toasts';
import { refetchActiveEvents } from '../events/refetch-active-events';
import { messages } from '../messages';
import { TIMEZONE_LOCK } from './learn-user-timezone';
import { initTimezone, initTimezoneOnce, setSearchBy } from './timezone-actions';
import { noteTimezoneChange } from './timezone-news';
import { UpdateUserTimezone } from './user-timezone.generated';

const LONGEST_QUESTION_MS = 10_000;

interface ChosenRegion {
  regionID: number;
  regionName: string;
  timezone: string;
}

export const setTimezone = createGlobalAction(
  `${state.name}/setTimezone`,
  async (region: ChosenRegion) => {
    const client = await getApolloClient();
    const { regionID, timezone } = region;
    // network-only passes over the cached user but writes the answer to the cache, from where
    // components that watch UserQuery learn the new zone.
    const refetchAccount = () => {
      refetchActiveEvents(client);
      return client.query({ query: UserQuery, fetchPolicy: 'network-only' });
    };
    try {
      const change = { mutation: UpdateUserTimezone, variables: { regionID, timezone } };
      // The form of a new event, in a web view of its own, waits for what its hours will mean.
      await withWebLock(TIMEZONE_LOCK, () => client.mutate(change));
    } catch (error) {
      // The account may have the new city, and only the answer have been lost.
      const findChanged = refetchAccount().then(({ data }) => {
        const stored = data.user?.timezone;
        // The name alone is not enough: two cities can share a zone, as Moscow and Tula do.
        return stored?.name === timezone && stored.regionID === regionID ? stored : undefined;
      });
      // Only a matching account counts as success. If the question fails or takes over ten
      // seconds, the action is rejected, but an answer that still comes later and shows the new
      // city is passed to initTimezone.
      const isChanged = await withTimeout(findChanged, LONGEST_QUESTION_MS).catch(() => {
        findChanged.then((stored) => stored && initTimezone(stored)).catch(noop);
      });
      if (!isChanged) throw error;
      return region;
    }
    // Not awaited: the change has been made, and a failed refetch must not turn it into an error.
    refetchAccount().catch(noop);
    return region;
  },
  // The last choice is to reach the server last.
  { queue: state.name },
);

let regionIDBefore: number | undefined;
let failureToast: number | undefined;

state.on(setTimezone.pending, () => {
  notifyStack.removeNotify(failureToast);
  // When a change is already under way, regionID has been cleared; the fallback then keeps the
  // region from before it, say 1, instead of undefined.
  regionIDBefore = state.get().regionID ?? regionIDBefore;
  state.set(() => ({ isLoading: true, regionID: undefined }));
});
state.on(setTimezone.fulfilled, ({ payload }) => {
  // A storage event reaches the other documents of the origin, not the one that wrote, so this
  // page sets its own state below.
  noteTimezoneChange();
  state.set(() => ({ ...payload, isLoading: false, searchBy: payload.regionName }));
  notifyStack.showSuccess({
    comment: formatMessage(messages.timezoneChanged),
    testId: NOTIFY_SUCCESS_TEST_IDS.ChangeTimezone,
  });
});
state.on(setTimezone.rejected, ({ error }) => {
  coreLoggerDispatchAPIError('upd-usr', error);
  // A region that was set while the change ran is kept; the earlier one only fills a gap.
  state.set(({ regionID }) => ({ isLoading: false, regionID: regionID ?? regionIDBefore }));
  failureToast = notifyStack.showError({
    error: formatMessage(messages.timezoneFailed),
    testId: NOTIFY_ERROR_TEST_IDS.ChangeTimezone,
    withButton: false,
  });
});

/** @public */
export const timezoneSettingsActions = { initTimezone, initTimezoneOnce, setSearchBy, setTimezone };
