/*
 * Reads the signed-in user through Apollo and gives components a user object even before there is
 * an answer. When the account's zone arrives or changes, it is also handed to initTimezoneOnce,
 * which sets the zone of the whole app.
 */
import type { ApolloError, ApolloQueryResult, TypedDocumentNode } from '@apollo/client/core';
import { type QueryHookOptions, useQuery } from '@apollo/client/react';
import { useEffect } from 'react';
import { UserQuery } from '@/client/graphql/documents';
import type { User } from '@/client/user';
import { TutorialState } from '@/config';
import { SETTINGS_GENERAL_SETTINGS_TIMEZONE_ENABLED } from '@/config/constants';
import { initTimezoneOnce } from './timezone-actions';

interface UserAnswer {
  user: User | null;
}

interface CurrentUser {
  /** One with empty fields until the real one is `loaded`. */
  user: User;
  loading: boolean;
  loaded: boolean;
  error: ApolloError | undefined;
  refetch: () => Promise<ApolloQueryResult<UserAnswer>>;
}

const defaultUser: User = {
  email: '',
  name: '',
  workingDays: [],
  workingTime: { from: '', to: '' },
  timezone: { name: '', offset: 0, regionID: 0 },
  tutorial: TutorialState.COMPLETED,
};

export function useCurrentUser(
  document: TypedDocumentNode<UserAnswer, Record<string, never>> = UserQuery,
  options?: QueryHookOptions<UserAnswer, Record<string, never>>,
): CurrentUser {
  const { data, loading, error, refetch } = useQuery(document, { fetchPolicy: 'cache-first', ...options });
  // Taken from the answer and not from defaultUser, whose empty zone name must not reach the
  // settings state.
  const timezone = data?.user?.timezone;
  useEffect(() => {
    // Several components may call this hook: for a zone that is already known, initTimezoneOnce
    // returns the run it has.
    if (SETTINGS_GENERAL_SETTINGS_TIMEZONE_ENABLED && timezone) void initTimezoneOnce(timezone);
  }, [timezone]);
  // `loaded` is not the opposite of `loading`: after an error, or an answer with a null user, both
  // are false.
  return { user: data?.user ?? defaultUser, loading, loaded: Boolean(data?.user), error, refetch };
}
