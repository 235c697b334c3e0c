/*
 * Sets up an Apollo client for hook tests, with the page's cache and order link, whose last link
 * calls a function instead of the network. An operation is first recorded, then goes to the
 * interceptor registered under its name, or else straight to the server. Hooks are mounted inside
 * the providers they need, around this same client.
 */
import { ApolloClient, ApolloLink, type FetchResult, Observable, type Operation } from '@apollo/client/core';
import { ApolloProvider } from '@apollo/client/react';
import { cleanup, renderHook } from '@testing-library/react';
import { print } from 'graphql';
import type { PropsWithChildren } from 'react';
import { MemoryRouter } from 'react-router';
import { onTestFinished } from 'vitest';
import { askAgain } from '../ask-again';
import { awaitAnswers } from '../await-answers';
import { createCache } from '../cache/create-cache';
import { createOrderLink } from '../links/order-link';

/** Answers an operation as the API would. */
export type Server = (query: string, variables: object) => Promise<object>;

/** Decides on one operation: may pass it on, hold it back, answer it or fail. */
type Interceptor = (operation: Operation, pass: () => Promise<FetchResult>) => Promise<FetchResult>;

/** The page's own cache in front of a server, for tests of hooks. */
export function createServedClient(server: Server) {
  // Questions that the order link repeats pass through here again, so they are recorded once per
  // attempt.
  const sent: Operation[] = [];
  // One per operation name: a second replaces the first, and ending either removes whichever is
  // registered by then.
  const interceptors = new Map<string, Interceptor>();
  const link = new ApolloLink((operation) => {
    sent.push(operation);
    // The server is asked only when this is called, so an interceptor can delay the request or
    // leave it out.
    const pass = () => server(print(operation.query), operation.variables);
    return new Observable<FetchResult>((observer) => {
      const fail = (error: unknown) => observer.error(error);
      const signal: AbortSignal | undefined = operation.getContext().fetchOptions?.signal;
      // The name is what marks an abort, as with fetch. The server's work runs on, but its answer
      // comes to an observer that has already ended.
      signal?.addEventListener('abort', () =>
        fail(Object.assign(new Error('Aborted'), { name: 'AbortError' })),
      );
      (interceptors.get(operation.operationName)?.(operation, pass) ?? pass()).then((result) => {
        observer.next(result);
        observer.complete();
      }, fail);
    });
  });
  const client = new ApolloClient({ cache: createCache(), link: createOrderLink().concat(link) });
  awaitAnswers();
  askAgain(client);
  const wrapper = ({ children }: PropsWithChildren) => (
    <MemoryRouter>
      <ApolloProvider client={client}>{children}</ApolloProvider>
    </MemoryRouter>
  );
  // Needs a running test, so the client must be created inside one.
  onTestFinished(cleanup);

  return {
    client,
    getSent: (name: string) => sent.filter(({ operationName }) => operationName === name),
    /** Gives the function that ends it. */
    intercept(name: string, interceptor: Interceptor): () => void {
      interceptors.set(name, interceptor);
      return () => interceptors.delete(name);
    },
    mount: <Result, Props>(useHook: (props: Props) => Result, initialProps?: Props) =>
      renderHook(useHook, { wrapper, initialProps }),
  };
}

export type ServedClient = ReturnType<typeof createServedClient>;

export function loseConnection(): Promise<never> {
  // Fits as an interceptor, too: it never calls `pass`, so the server is not asked.
  return Promise.reject(new Error('Network Error'));
}
