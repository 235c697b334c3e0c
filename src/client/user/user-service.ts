import type { ApolloClient } from '@apollo/client/core';
import { UserQuery, type UserQueryAnswer } from '@/client/graphql/documents';
import { SETTINGS_GENERAL_SETTINGS_TIMEZONE_ENABLED } from '@/config/constants';
import { setUserTimezone } from '@/config/user-time';
import { createSubject, type Subscribable } from '@/foundation/state';
import { getVexor } from '@/telemetry/radar';
import { timezoneSettingsState } from '@/ui/state';

export type User = NonNullable<UserQueryAnswer['user']>;

type GraphqlClient = Pick<ApolloClient<unknown>, 'query'>;

export interface UserServiceOptions {
  /** Start-up hands in what also fills the time-zone settings; it does its work for the first user only. */
  initTimezoneOnce?: (timezone: User['timezone']) => unknown;
}

/** Loads the signed-in user. */
export class UserService {
  readonly client: GraphqlClient;
  /** Gives the latest user at once, and every later one. */
  readonly user: Subscribable<User> = {
    subscribe: (listener) => {
      const unsubscribe = this.users.subscribe(listener);
      if (this.latest) listener(this.latest);
      return unsubscribe;
    },
  };
  private readonly users = createSubject<User>();
  private readonly initTimezoneOnce: (timezone: User['timezone']) => unknown;
  private latest: User | undefined;

  constructor(client: GraphqlClient, { initTimezoneOnce }: UserServiceOptions = {}) {
    this.client = client;
    this.initTimezoneOnce = initTimezoneOnce ?? (({ name }) => setUserTimezone(name));
  }

  /** Gives nothing when there is no user to be had; the failure is counted here. */
  async fetch(): Promise<User | undefined> {
    try {
      const { data } = await this.client.query({
        query: UserQuery,
        fetchPolicy: 'cache-first',
        errorPolicy: 'none',
      });
      return data.user ? this.welcome(data.user) : undefined;
    } catch (error) {
      getVexor().sendToVexor('get_user_error', { rlog: 'calendar_user_err', rlog_message: { error } });
      return undefined;
    }
  }

  private welcome(user: User): User {
    if (SETTINGS_GENERAL_SETTINGS_TIMEZONE_ENABLED && user.timezone) this.initTimezoneOnce(user.timezone);
    // Not behind the store's back: screens that go by the account's time must hear of it.
    else timezoneSettingsState.set(() => ({ timezone: user.timezone?.name }));
    this.latest = user;
    this.users.dispatch(user);
    return user;
  }
}
