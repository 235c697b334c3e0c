import { ApolloLink, type FetchResult, type NextLink, Observable, type Operation } from '@apollo/client/core';
import { isMutationOperation } from '@/foundation/errors';
import { isBeforeChange, noteChange, numberAnswer, numberQuestion } from '../cache/answer-order';

/** While one change follows another, a screen must get its answer at some time. */
const MAX_REPEATS = 3;

/** An answer that a change has overtaken is without it, and would take it off the screen: it is asked for again. */
export function createOrderLink(): ApolloLink {
  return new ApolloLink((operation, forward) =>
    isMutationOperation(operation)
      ? forward(operation).map((result) => {
          noteChange();
          return result;
        })
      : ask(operation, forward, MAX_REPEATS),
  );
}

function ask(operation: Operation, forward: NextLink, repeats: number): Observable<FetchResult> {
  const question = numberQuestion();
  return forward(operation).flatMap((result) => {
    if (repeats && isBeforeChange(question)) return ask(operation, forward, repeats - 1);
    numberAnswer(result, question);
    return Observable.of(result);
  });
}
