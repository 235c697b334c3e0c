import type { ApolloClient } from '@apollo/client/core';
import {
  CreateUser,
  type CreateUserAnswer,
  UserQuery,
  type UserQueryAnswer,
} from '@/client/graphql/documents';
import { SETTINGS_GENERAL_SETTINGS_TIMEZONE_ENABLED } from '@/config/constants';
import { setUserTimezone } from '@/config/user-time';
import { toError } from '@/foundation/errors';
import { createSubject, type Subscribable } from '@/foundation/state';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { timezoneSettingsState } from '@/ui/state';

/** A new account has no region yet. */
export type User = NonNullable<UserQueryAnswer['user']> | CreateUserAnswer['createUser'];

type GraphqlClient = Pick<ApolloClient<unknown>, 'query' | 'mutate' | 'resetStore'>;

export interface UserServiceOptions {
  /** Start-up hands in what also fills the time-zone settings; it does its work for the first user only. */
  initTimezoneOnce?: (timezone: User['timezone']) => unknown;
}

/** Loads the signed-in user, and makes the account in the calendar at the first visit. */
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
      if (toError(error).message === 'user not exists') return this.createUser();
      countFailure('get_user_error', error);
      return undefined;
    }
  }

  async createUser(): Promise<User | undefined> {
    try {
      const { data } = await this.client.mutate({ mutation: CreateUser });
      if (!data) throw new Error('The answer holds no user');
      await this.forgetRefusals();
      this.emit(data.createUser);
      return data.createUser;
    } catch (error) {
      countFailure('create_user_error', error);
      return undefined;
    }
  }

  private welcome(user: User): User {
    if (SETTINGS_GENERAL_SETTINGS_TIMEZONE_ENABLED && user.timezone) this.initTimezoneOnce(user.timezone);
    // Not behind the store's back: screens that go by the account's time must hear of it.
    else timezoneSettingsState.set(() => ({ timezone: user.timezone?.name }));
    this.emit(user);
    return user;
  }

  /** Whatever was asked before the account existed is asked again. */
  private async forgetRefusals(): Promise<void> {
    try {
      await this.client.resetStore();
    } catch (error) {
      // The account is there all the same; screens show the failures of their own queries.
      AppLogger.get().warn('[UserService#createUser] a query failed again', { error });
    }
  }

  private emit(user: User): void {
    this.latest = user;
    this.users.dispatch(user);
  }
}

function countFailure(name: string, error: unknown): void {
  getVexor().sendToVexor(name, { rlog: 'calendar_user_err', rlog_message: { error } });
}
