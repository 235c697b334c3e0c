/*
 * Builds the ApiCall that the resolvers of one operation share. It finds the session's world,
 * opens the caller's account in it, and adds fresh partialErrors and a fresh JointChange, so a
 * call must not be used for a second operation.
 */
import type { HostSession } from '../../server/host-context';
import type { Worlds } from '../worlds';
import type { ApiCall } from './api-call';
import type { OperationRequest } from './execute-operation';
import { JointChange } from './joint-change';

export const apiPath = '/host/api/calendar/graphql';

export interface CallOptions {
  /** On whose behalf. */
  email: string;
  operation: OperationRequest;
  /** The server's own. */
  origin: string;
}

export async function openCall(
  worlds: Worlds,
  session: HostSession,
  { email, operation, origin }: CallOptions,
): Promise<ApiCall> {
  const { faults } = session;
  const world = await worlds.of(session);
  // canShowHtml depends on the query text alone: a client that mentions descType gets HTML
  // descriptions as they are, others get plain text.
  return {
    world,
    account: await world.openAccount(email),
    origin,
    canShowHtml: operation.query.includes('descType'),
    partialErrors: [],
    joint: new JointChange(),
    takeFault: (kind) => faults.take({ request: [operation.operationName ?? '', apiPath] }, [kind]),
    clearFaults: (kind) => {
      for (const fault of faults.list()) if (fault.kind === kind) faults.clear(fault.id);
    },
  };
}
