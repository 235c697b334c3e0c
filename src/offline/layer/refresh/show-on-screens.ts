import type { ObservableQuery } from '@apollo/client/core';
import type { GraphqlClient } from '@/client/graphql';
import { waitForNextTask } from '@/foundation/async';
import { noop } from '@/foundation/functions';

export type ScreenQuery = Pick<ObservableQuery, 'query' | 'variables'>;

/** Writing a full week, reading it for the screens and drawing it are a task each: the client would do all in one. */
export async function showOnScreens(
  { cache }: GraphqlClient,
  { query, variables }: ScreenQuery,
  data: object,
): Promise<void> {
  cache.writeQuery({ query, variables, data, broadcast: false });
  await waitForNextTask();
  cache.batch({ update: noop });
}
