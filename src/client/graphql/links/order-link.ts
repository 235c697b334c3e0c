import { ApolloLink, type FetchResult, type NextLink, Observable, type Operation } from '@apollo/client/core';
import { isMutationOperation } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import { changes, noteChange, numberAnswer, numberQuestion } from '../cache/answer-order';
import { countChange } from '../unsent-text';

/** While one change follows another, a screen must get its answer at some time. */
const MAX_REPEATS = 3;

/** An answer that a change has overtaken is without it, and would take it off the screen. */
export function createOrderLink(): ApolloLink {
  return new ApolloLink((operation, forward) =>
    isMutationOperation(operation)
      ? countChange(forward(operation)).map((result) => {
          noteChange();
          return result;
        })
      : ask(operation, forward),
  );
}

/** Asks anew as soon as there is a change: the old answer may take long, and others may have joined in waiting for it. */
function ask(operation: Operation, forward: NextLink): Observable<FetchResult> {
  return new Observable((observer) => {
    let repeats = MAX_REPEATS;
    let stop = noop;
    const send = () => {
      const question = numberQuestion();
      const request = forward(operation)
        .map((result) => {
          numberAnswer(result, question);
          return result;
        })
        .subscribe(observer);
      stop = () => request.unsubscribe();
    };
    send();
    const forget = changes.subscribe(() => {
      if (!repeats) return;
      repeats -= 1;
      stop();
      send();
    });
    return () => {
      forget();
      stop();
    };
  });
}
