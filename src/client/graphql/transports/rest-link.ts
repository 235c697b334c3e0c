import { ApolloLink, fromPromise, Observable } from '@apollo/client/core';

/** For operations that are REST calls in disguise. Few screens make them: what carries them loads with the first. */
export function createRestLink(): ApolloLink {
  return new ApolloLink((operation) => {
    const { fetchOptions } = operation.getContext();
    return fromPromise(import('./rest-call-link')).flatMap(
      ({ createRestCallLink }) =>
        createRestCallLink(fetchOptions?.signal).request(operation) ?? Observable.of(),
    );
  });
}
