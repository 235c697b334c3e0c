/*
 * Answers operations with a fixed GraphQL error in place of the server while a devtools switch is
 * on.
 */
import { ApolloLink, type FetchResult, fromPromise, Observable } from '@apollo/client/core';
import { registerDevtools } from '@/config/devtools';
import { sleep } from '@/foundation/async';
import { isNumber } from '@/foundation/guards';

/** Lets a developer see what happens when nobody is signed in any more. */
export function createSimulatedNoAuthLink(): ApolloLink {
  // False passes operations on, true refuses them at once, and a number refuses after a sleep of
  // that length. Even 0 counts as on.
  let simulation: boolean | number = false;
  registerDevtools({
    toggleNoAuth: (value: boolean | number) => {
      simulation = value;
    },
  });
  return new ApolloLink((operation, forward) => {
    if (simulation === false) return forward(operation);
    const refusal: FetchResult = { data: null, errors: [{ message: 'Simulated no_auth error' }] };
    return isNumber(simulation) ? fromPromise(sleep(simulation).then(() => refusal)) : Observable.of(refusal);
  });
}
