import type { ApolloError } from '@apollo/client/core';
import { useEffect } from 'react';
import { useLatestCallback, useMemoArg } from '@/foundation/state/react';

interface QueryState<D> {
  data: D | undefined;
  loading: boolean;
  error?: ApolloError;
  variables?: object;
}

interface OutcomeHandlers<D> {
  onCompleted: (data: D) => void;
  onError: (error: ApolloError) => void;
}

/** Tells once how each load of a query ended; what other queries write to the cache is no load. */
export function useQueryOutcome<D>(query: QueryState<D>, { onCompleted, onError }: OutcomeHandlers<D>): void {
  const { data, loading, error, variables } = query;
  const ended = useMemoArg(loading ? undefined : { variables, hasData: Boolean(data) });
  const report = useLatestCallback((failure: ApolloError | undefined) => {
    if (failure) onError(failure);
    else if (data) onCompleted(data);
  });
  useEffect(() => {
    if (ended) report(error);
  }, [ended, error, report]);
}
