import { ApolloLink, type DefaultContext, type Operation } from '@apollo/client/core';
import { noteServerTime } from '@/client/http';
import { getCurrentUserEmail } from '@/client/user';
import { isMutationOperation } from '@/foundation/errors';
import { createUuid } from '@/foundation/ids';
import { getCookie } from './get-cookie';

export const CSRF_COOKIE = 'calendarapi_csrf';
export const CSRF_HEADER = 'X-CSRF-Token';

export function addHeaders(operation: Operation, added: Record<string, string>): void {
  operation.setContext(({ headers }: DefaultContext) => ({ headers: { ...headers, ...added } }));
}

/** For an operation's context: under an id that it has seen, the server gives the first answer again. */
export function withRequestId(requestId: string): { requestId: string } {
  return { requestId };
}

/** What the calendar API wants to know of every operation. */
export function createHeadersLink(): ApolloLink {
  let lastMutationAt: number | undefined;

  /** By this the server knows whether a replica that lags behind may answer. */
  function getMutationAge(): string {
    if (lastMutationAt === undefined) return '-1';
    // On a clock that was set back the change would lie ahead, and pass for none.
    return String(Math.max(0, Math.ceil((Date.now() - lastMutationAt) / 1000)));
  }

  return new ApolloLink((operation, forward) => {
    const askedAt = Date.now();
    const isMutation = isMutationOperation(operation);
    if (isMutation) lastMutationAt = askedAt;
    addHeaders(operation, {
      ...(!isMutation && { 'X-Last-Mutation-Age': getMutationAge() }),
      [CSRF_HEADER]: getCookie(CSRF_COOKIE),
      'X-Email': getCurrentUserEmail(),
      'X-Request-Id': operation.getContext().requestId ?? createUuid(),
    });
    return forward(operation).map((result) => {
      noteServerTime(operation.getContext().response?.headers.get('date'), askedAt);
      return result;
    });
  });
}
