import type { DefaultContext } from '@apollo/client/core';
import type { GraphqlClient, SentChange } from '@/client/graphql';
import type { UpdateEventInput } from '@/client/graphql/documents';
import type { SavedValues } from '@/client/models';
import { mergeList } from '@/foundation/plain-data';
import { type Clock, waitAtMost } from '../clock';
import { getEventUri } from './change-subject';
import type { GivingWay } from './give-way';

/** The change itself has to go out in the same time. */
const ROOMS_WAIT_MS = 5000;

interface SentRooms {
  /** Changes that an earlier version has queued do not say which rooms the person has seen. */
  base?: Partial<SavedValues>;
  event?: Partial<UpdateEventInput>;
}

/** With the rooms that others have booked meanwhile. Where nobody can tell, the change goes as it was made. */
export async function joinRooms(
  client: GraphqlClient,
  clock: Clock,
  change: SentChange,
  context: DefaultContext,
  { former = [] }: GivingWay,
): Promise<SentChange> {
  const { variables } = change;
  const { base, event }: SentRooms = variables;
  if (!base?.confrooms || !event?.confrooms) return change;
  // The copy has no names for rooms that were chosen here: an older change has brought them, and they are nobody else's.
  if (former.some(({ hasConfrooms, confrooms }) => hasConfrooms && confrooms.length === 0)) return change;
  const asking = import('./fetch-rooms').then(({ fetchRooms }) =>
    fetchRooms(client, getEventUri(variables), context),
  );
  const booked = await waitAtMost(clock, ROOMS_WAIT_MS, asking);
  if (!booked) return change;
  const confrooms = mergeList(base.confrooms, event.confrooms, booked, { getKey: String });
  return { ...change, variables: { ...variables, event: { ...event, confrooms } } };
}
