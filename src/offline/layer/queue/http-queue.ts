import type { Operation } from '@apollo/client/core';
import { print } from '@apollo/client/utilities';
import { getMember, isString } from '@/foundation/guards';
import { createUuid } from '@/foundation/ids';
import type { ActionsQueue, ActionsQueueItem } from '@/storage/services/actions-queue';

export interface HttpQueueParams {
  kind: 'graphql';
  query: string;
  variables: Record<string, unknown>;
  atomic: null;
  atomicNames: null;
}

/** A change that the server has yet to hear of. Its uid is the id of every request that carries it. */
export type HttpQueueItem = ActionsQueueItem<HttpQueueParams>;

export type HttpQueueService = ActionsQueue<HttpQueueParams>;

/** As the server would get them, and safe from what their owner does to them later. */
export function toJsonVariables(variables: object): Record<string, unknown> {
  return JSON.parse(JSON.stringify(variables));
}

/** A form that repeats an unanswered save has chosen it itself. */
export function getChangeUid(operation: Operation): string {
  return operation.getContext().requestId ?? createUuid();
}

export function toQueueParams({ query, variables }: Operation): HttpQueueParams {
  // Printed: a document that was put together has no source text, or that of one of its parts.
  return {
    kind: 'graphql',
    query: print(query),
    variables: toJsonVariables(variables),
    atomic: null,
    atomicNames: null,
  };
}

/** By which the person knows what was changed. An answer or a deletion names its event only by the uid. */
export function getChangeTitle({ variables }: Pick<HttpQueueParams, 'variables'>): string | undefined {
  const titles = [variables.input, variables.event, variables.calendar].map((input) =>
    getMember(input, 'title'),
  );
  return titles.filter(isString).find((title) => title.trim());
}
