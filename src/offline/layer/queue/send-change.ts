import type { DocumentNode, FetchResult } from '@apollo/client/core';
import { type GraphqlClient, withRequestId } from '@/client/graphql';
import { isTransportFailure } from '@/client/http';
import { isAbortError, isAuthError, isNetworkError, withAbortSignal } from '@/foundation/errors';
import type { Clock } from '../clock';

/** No change of any tab goes out while one is on its way, so none may hang for ever. */
const SEND_TIMEOUT_MS = 60_000;

interface Change {
  uid: string;
  mutation: DocumentNode;
  variables: Record<string, unknown>;
}

/** Every attempt carries the change's uid: after a lost answer the server knows it again and does it once. */
export async function sendChange(
  client: GraphqlClient,
  clock: Clock,
  { uid, mutation, variables }: Change,
): Promise<FetchResult> {
  const controller = new AbortController();
  const stopTimer = clock.after(SEND_TIMEOUT_MS, () => controller.abort());
  try {
    return await client.mutate({
      mutation,
      variables,
      fetchPolicy: 'no-cache',
      errorPolicy: 'none',
      context: { ...withAbortSignal(controller), ...withRequestId(uid) },
    });
  } finally {
    stopTimer();
  }
}

/** The API has not looked at the change, or its answer did not arrive. */
export function isUnjudged(error: unknown): boolean {
  return isNetworkError(error) || isTransportFailure(error) || isAuthError(error) || isAbortError(error);
}
