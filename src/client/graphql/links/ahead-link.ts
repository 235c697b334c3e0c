import { ApolloLink, type FetchResult, fromPromise, type Operation, toPromise } from '@apollo/client/core';
import { isBeforeChange, numberQuestion } from '../cache/answer-order';
import { isSuccessfulResult } from './is-successful-result';

/** In the context of a question that is asked before its screen is there. */
export const ASKED_AHEAD = 'askedAhead';

/** A screen that takes longer to come gets an answer of its own. */
const LONGEST_WAIT_MS = 10_000;

let ahead: { question: string; answer: Promise<FetchResult>; askedAt: number; number: number } | undefined;

/** The first screen's question goes out while the page is still being drawn. The screen then gets that answer. */
export function createAheadLink(): ApolloLink {
  return new ApolloLink((operation, forward) => {
    if (operation.getContext()[ASKED_AHEAD]) {
      const number = numberQuestion();
      const answer = toPromise(forward(operation));
      ahead = { question: describe(operation), answer, askedAt: performance.now(), number };
      // What has failed may work by the time the screen asks: a new user's account, for one, is made meanwhile.
      const forget = () => {
        ahead = undefined;
      };
      answer.then((result) => isSuccessfulResult(result) || forget(), forget);
      return fromPromise(answer);
    }
    if (ahead?.question !== describe(operation)) return forward(operation);
    const { answer, askedAt, number } = ahead;
    ahead = undefined;
    const isOld = isBeforeChange(number) || performance.now() - askedAt >= LONGEST_WAIT_MS;
    return isOld ? forward(operation) : fromPromise(answer);
  });
}

function describe({ operationName, variables }: Operation): string {
  return operationName + JSON.stringify(variables);
}
