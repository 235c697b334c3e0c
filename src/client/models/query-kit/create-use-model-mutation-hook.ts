import type { ApolloClient, FetchResult, OperationVariables } from '@apollo/client/core';
import { useApolloClient } from '@apollo/client/react';
import { useCallback, useState } from 'react';
import { noop } from '@/foundation/functions';
import { AppLogger } from '@/telemetry/logger';
import { type CacheUpdaters, createCacheUpdaters } from './cache-updaters';
import type { AnyModel, QueryDefinition } from './define-model';
import { refetchAllModelQueries } from './live-model-queries';
import { takeActivitySlot } from './mutation-activity';

const SIMULATED_MS = 2000;

interface MutationOptions<D, V> {
  mutation: QueryDefinition<D, V>;
  /** Sends nothing. */
  simulate?: boolean;
  optimisticUpdate?: (variables: V, updaters: CacheUpdaters) => void;
  /** The caller gets this at once instead of waiting for the server. */
  optimisticResponse?: (variables: V) => D;
  /** By default only without an optimistic update. */
  refetchOnSuccess?: boolean;
  refetchOnFail?: boolean;
  /** For a caller that needs the data of a partly failed answer: it gets the errors beside them, not a rejection. */
  resolvesWithErrors?: boolean;
}

type ModelMutationResult<D> = Pick<FetchResult<D>, 'data' | 'errors'>;

export type ModelMutationHook<D, V> = () => [
  mutate: (variables: V) => Promise<ModelMutationResult<D>>,
  state: { loading: boolean },
];

/** A failed answer rejects with the list of its GraphQL errors, a failed request with its error. */
export function createUseModelMutationHook<D, V extends OperationVariables>(
  model: AnyModel,
  options: MutationOptions<D, V>,
): ModelMutationHook<D, V> {
  async function run(client: ApolloClient<unknown>, variables: V): Promise<ModelMutationResult<D>> {
    updateOptimistically(client, variables);
    const optimistic = options.optimisticResponse?.(variables);
    const release = takeActivitySlot(useModelMutation);
    if (options.simulate) {
      setTimeout(release, SIMULATED_MS);
      return { data: optimistic };
    }
    const sending = send(client, options, variables, release).then((answer) => {
      // A question that was answered meanwhile has brought back what the server had yet to change.
      if (!answer.errors?.length) updateOptimistically(client, variables);
      return answer;
    });
    if (optimistic) {
      // The failure has gone to the mutation's own callback.
      sending.catch(noop);
      return { data: optimistic };
    }
    const { data, errors } = await sending;
    if (!errors?.length) return { data: data ?? undefined };
    return options.resolvesWithErrors ? { data, errors } : Promise.reject(errors);
  }

  function updateOptimistically(client: ApolloClient<unknown>, variables: V): void {
    try {
      options.optimisticUpdate?.(variables, createCacheUpdaters(client.cache, model));
    } catch (error) {
      AppLogger.get().error('[createUseModelMutationHook#mutate] optimisticUpdate failed', { error });
    }
  }

  // biome-ignore lint/correctness/noComponentHookFactories: each hook is made once, when its module loads.
  function useModelMutation(): ReturnType<ModelMutationHook<D, V>> {
    const client = useApolloClient();
    const [pendingCount, setPendingCount] = useState(0);
    const mutate = useCallback(
      (variables: V) => {
        setPendingCount((count) => count + 1);
        return run(client, variables).finally(() => setPendingCount((count) => count - 1));
      },
      [client],
    );
    return [mutate, { loading: pendingCount > 0 }];
  }

  return useModelMutation;
}

async function send<D, V extends OperationVariables>(
  client: ApolloClient<unknown>,
  {
    mutation,
    optimisticUpdate,
    refetchOnSuccess = !optimisticUpdate,
    refetchOnFail = true,
  }: MutationOptions<D, V>,
  variables: V,
  release: () => void,
): Promise<FetchResult<D>> {
  const answer = await client
    .mutate({ mutation: mutation.raw, variables, errorPolicy: 'all' })
    .finally(release)
    .catch((error: unknown) => {
      mutation.options.onError?.(error);
      if (refetchOnFail) refetchAllModelQueries();
      throw error;
    });
  const isFailed = Boolean(answer.errors?.length);
  if (!isFailed && answer.data) mutation.options.onSuccess?.(answer.data);
  if (refetchOnSuccess || (refetchOnFail && isFailed)) refetchAllModelQueries();
  return answer;
}
