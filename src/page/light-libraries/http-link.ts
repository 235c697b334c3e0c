/*
 * Sends an operation as a request with a JSON body and passes the parsed answer to the observer.
 * The request starts when somebody subscribes; unsubscribing before the end aborts the link's own
 * controller. Checking the answer and reporting errors are left to the library's functions, so
 * that callers hear what the full link would tell them.
 */
import { ApolloLink, type Operation } from '@apollo/client/link/core';
import {
  handleError,
  parseAndCheckHttpResponse,
} from '@apollo/client/link/http/parseAndCheckHttpResponse.js';
import { filterOperationVariables } from '@apollo/client/link/utils';
import { Observable, print } from '@apollo/client/utilities';

interface HttpLinkOptions {
  uri?: string | ((operation: Operation) => string);
  fetch?: typeof window.fetch;
}

/** Operations go by POST and answers come whole: no queries in the address, no subscriptions, nothing deferred. */
export class HttpLink extends ApolloLink {
  constructor({ uri = '/graphql', fetch = window.fetch }: HttpLinkOptions) {
    super(
      (operation) =>
        new Observable((observer) => {
          const { operationName, query } = operation;
          const context = operation.getContext();
          const headers = new Headers({ accept: '*/*', 'content-type': 'application/json' });
          for (const [name, value] of Object.entries<string>(context.headers ?? {})) headers.set(name, value);
          const variables = filterOperationVariables(operation.variables, query);
          // The tests compare this text with that of the full link, so the order of the keys
          // counts.
          const body = JSON.stringify({ operationName, variables, query: print(query) });

          let controller: AbortController | undefined = new AbortController();
          const signal = context.fetchOptions?.signal ?? controller.signal;
          // `fetchOptions` may change the method, but not the headers or the body built here.
          const init = { method: 'POST', ...context.fetchOptions, signal, headers, body };
          fetch(typeof uri === 'string' ? uri : uri(operation), init)
            .then((response) => {
              // Stored before the check, which may throw, so the context has the response of a
              // failed answer as well.
              operation.setContext({ response });
              return parseAndCheckHttpResponse(operation)(response);
            })
            .then((result) => observer.next(result))
            .then(() => {
              // Cleared first, as completing may lead to unsubscribing, which must not abort a
              // request that is over.
              controller = undefined;
              observer.complete();
            })
            .catch((error) => {
              controller = undefined;
              handleError(error, observer);
            });
          return () => controller?.abort();
        }),
    );
  }
}
