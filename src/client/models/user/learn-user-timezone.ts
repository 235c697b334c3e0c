import type { GraphqlClient } from '@/client/graphql';
import { UserQuery } from '@/client/graphql/documents';
import { USE_USER_TIMEZONE_FOR_EVENT_DATES } from '@/config/constants';
import { selectUserTimezone, timezoneSettingsState } from '@/ui/state';

/** For what must not go by the device's time instead. Fails when the account cannot be had. */
export async function learnUserTimezone(client: Pick<GraphqlClient, 'query'>): Promise<void> {
  if (!USE_USER_TIMEZONE_FOR_EVENT_DATES || selectUserTimezone()) return;
  const { data } = await client.query({ query: UserQuery, errorPolicy: 'none' });
  timezoneSettingsState.set(() => ({ timezone: data.user?.timezone?.name }));
}
