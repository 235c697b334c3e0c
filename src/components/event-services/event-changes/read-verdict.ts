import { ApolloError, type FetchResult } from '@apollo/client/core';
import { getRefusalType } from '@/client/http';

interface Verdict<Data> {
  data?: Data | null | undefined;
  error?: Error | undefined;
}

/** What the server says of a change. Its refusal comes beside the data or, where the device has been asked too, as a failure. */
export async function readVerdict<Data>(answer: Promise<FetchResult<Data>>): Promise<Verdict<Data>> {
  try {
    const { data, errors } = await answer;
    return { data, error: errors?.length ? new ApolloError({ graphQLErrors: errors }) : undefined };
  } catch (error) {
    if (!getRefusalType(error) || !(error instanceof Error)) throw error;
    return { error };
  }
}
