import type { Operation } from '@apollo/client/core';
import { print } from '@apollo/client/utilities';
import { omit } from 'es-toolkit';
import { getAccountTimezone } from '@/config/user-time';
import { getMember, getMemberText, isString } from '@/foundation/guards';
import { createUuid } from '@/foundation/ids';
import type { EventRecord } from '@/offline/backend';
import type { ActionsQueue, ActionsQueueItem } from '@/storage/services/actions-queue';
import { getEventTitle } from '@/ui/text';

export interface HttpQueueParams {
  kind: 'graphql';
  query: string;
  variables: Record<string, unknown>;
  atomic: null;
  atomicNames: null;
  /** Of the account, by whose clocks a rule names its days. Those that an earlier version has queued lack it. */
  timezone?: string | undefined;
  /** It may have come here only once the server was given up on. */
  madeAt?: number | undefined;
  /** Of what is changed. Those that an earlier version has queued lack it. */
  title?: string | undefined;
  /** Of the one time of a series that is changed, as the calendar writes it. */
  day?: string | undefined;
  /** What the copy had before of the events that are changed: it gets that back when the change is given up. */
  former?: readonly EventRecord[] | undefined;
  /** The same as the person knew it, where the server has told news of it since. */
  seen?: readonly EventRecord[] | undefined;
  /** Others know nothing of the times that it is about. */
  isOfOwnSeries?: boolean | undefined;
  /** Takes back what the person has given up. They hear nothing of it. */
  isWithdrawal?: boolean;
}

/** A change that the server has yet to hear of. Its uid is the id of every request that carries it. */
export type HttpQueueItem = ActionsQueueItem<HttpQueueParams>;

export type HttpQueueService = ActionsQueue<HttpQueueParams>;

/** For logs: what the copy had before is longer than all the rest. */
export const withoutFormer = (params: HttpQueueParams) => omit(params, ['former', 'seen']);

/** As the server would get them, and safe from what their owner does to them later. */
export function toJsonVariables(variables: object): Record<string, unknown> {
  return JSON.parse(JSON.stringify(variables));
}

/** A form that repeats an unanswered save has chosen it itself. */
export function getChangeUid(operation: Operation): string {
  return operation.getContext().requestId ?? createUuid();
}

export function toQueueParams({
  query,
  variables,
  getContext,
}: Pick<Operation, 'query' | 'variables'> & Partial<Operation>): HttpQueueParams {
  const { madeAt, knownAs } = getContext?.() ?? {};
  // Printed: a document that was put together has no source text, or that of one of its parts.
  return {
    kind: 'graphql',
    query: print(query),
    variables: toJsonVariables(variables),
    atomic: null,
    atomicNames: null,
    timezone: getAccountTimezone(),
    madeAt,
    ...knownAs,
  };
}

type Titled = Pick<HttpQueueParams, 'title' | 'variables'>;

function listTitles(params: Titled): string[] {
  const { input, event, calendar } = params.variables;
  return [input, event, calendar, params].map((named) => getMember(named, 'title')).filter(isString);
}

/** By which the person knows what was changed. */
export const getChangeTitle = (params: Titled): string | undefined =>
  listTitles(params).find((title) => title.trim());

/** What the person has written into a description. An unchanged one is not sent. */
export const getWrittenText = ({ variables: { event, input } }: HttpQueueParams): string =>
  getMemberText(event, 'description') || getMemberText(input, 'description');

/** For messages. All times of a series have its title. */
export function getChangeName(params: HttpQueueParams): string | undefined {
  const title = getChangeTitle(params) ?? listTitles(params).map(getEventTitle)[0];
  return title && params.day ? `${title}, ${params.day}` : title;
}
