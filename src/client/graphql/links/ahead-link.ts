import { ApolloLink, type FetchResult, fromPromise, type Operation, toPromise } from '@apollo/client/core';
import { isBeforeChange, numberQuestion } from '../cache/answer-order';
import { isSuccessfulResult } from './is-successful-result';

/** In the context of a question that is asked before its screen is there. */
export const ASKED_AHEAD = 'askedAhead';

/** An answer that has lain about for longer is old by the time the screen comes. One on its way is never asked for twice. */
const LONGEST_WAIT_MS = 10_000;

let ahead:
  | { question: string; answer: Promise<FetchResult>; number: number; answeredAt?: number }
  | undefined;

/** The first screen's question goes out while the page is still being drawn. The screen then gets that answer. */
export function createAheadLink(): ApolloLink {
  return new ApolloLink((operation, forward) => {
    if (operation.getContext()[ASKED_AHEAD]) {
      const number = numberQuestion();
      const answer = toPromise(forward(operation));
      const asked: typeof ahead = { question: describe(operation), answer, number };
      ahead = asked;
      // What has failed may work by the time the screen asks: a new user's account, for one, is made meanwhile.
      const forget = () => {
        ahead = undefined;
      };
      answer.then((result) => {
        if (!isSuccessfulResult(result)) forget();
        asked.answeredAt = performance.now();
      }, forget);
      return fromPromise(answer);
    }
    if (ahead?.question !== describe(operation)) return forward(operation);
    const { answer, number, answeredAt = Number.POSITIVE_INFINITY } = ahead;
    ahead = undefined;
    const isOld = isBeforeChange(number) || performance.now() - answeredAt >= LONGEST_WAIT_MS;
    return isOld ? forward(operation) : fromPromise(answer);
  });
}

function describe({ operationName, variables }: Operation): string {
  return operationName + JSON.stringify(variables);
}
