import { FROM_SERVER, type GraphqlClient } from '@/client/graphql';
import { UserQuery } from '@/client/graphql/documents';
import { withTimeout } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { withWebLock } from '@/storage/db';
import { selectUserTimezone, timezoneSettingsState } from '@/ui/state';

/** Held by the web view that is changing the account's zone. */
export const TIMEZONE_LOCK = 'calendar-timezone';

const LONGEST_CHANGE_MS = 20_000;

/** For what must not go by the device's time instead. Fails when the account cannot be had. */
export async function learnUserTimezone(client: Pick<GraphqlClient, 'query'>): Promise<void> {
  if (selectUserTimezone()) return;
  const { data } = await client.query({ query: UserQuery, errorPolicy: 'none' });
  timezoneSettingsState.set(() => ({ timezone: data.user?.timezone?.name }));
}

/** For what must not go by a zone that the account is about to leave: another web view may just be changing it. */
export async function awaitUserTimezone(client: Pick<GraphqlClient, 'query'>): Promise<void> {
  if (await withWebLock(TIMEZONE_LOCK, () => true, { ifAvailable: true })) return;
  const known = selectUserTimezone();
  const ask = () => client.query({ query: UserQuery, fetchPolicy: 'network-only', context: FROM_SERVER });
  const asked = withWebLock(TIMEZONE_LOCK, noop).then(ask);
  const answer = await withTimeout(asked, LONGEST_CHANGE_MS).catch(noop);
  const timezone = answer?.data.user?.timezone?.name;
  // Whoever has learned it meanwhile knows better.
  if (timezone && selectUserTimezone() === known) timezoneSettingsState.set(() => ({ timezone }));
}
