import type { Operation } from '@apollo/client/core';
import { waitAtMost } from '../clock';
import { getOperationSubject } from '../queue/change-subject';
import { SILENCE_WAIT_MS } from '../queue/local-changes';
import type { HeldBack } from '../queue/sending-plan';
import type { RoadServices } from './road-services';

/** A slow database must not hold up the calendar online. */
const QUEUE_WAIT_MS = 250;
/** How long one waits for changes to go out. */
const SENDING_WAIT_MS = 10_000;

/**
 * What earlier changes mean for a question. The server does not know those that are on their way, and will soon; those
 * that are held back it may not know for days.
 */
export type Bearing = 'none' | 'on their way' | 'held back';

type Services = Pick<RoadServices, 'changes' | 'context' | 'dataSyncService' | 'running'>;

/** Gives the changes that wait their chance to go out. */
export async function sendEarlierChanges({ context, dataSyncService }: Services): Promise<void> {
  await waitAtMost(context.clock, SENDING_WAIT_MS, dataSyncService.backendSync.whenSent());
}

/** Also sees to it that they go out: a form's web view closes before its change has left. */
export async function getBearing(services: Services, operation: Operation): Promise<Bearing> {
  const { changes, context, dataSyncService, running } = services;
  // A copy that can no longer be written is without those that are being made.
  const isAnyInCopy = () => running.hasMutations && context.isDatabaseHealthy();
  if (isAnyInCopy()) return 'on their way';
  const limitMs = context.unsentFlag.get() ? SILENCE_WAIT_MS.query : QUEUE_WAIT_MS;
  const look = changes.readPatiently(limitMs).then((state): Bearing => {
    if (!running.hasMutations) dataSyncService.backendSync.attendTo(state);
    return state.isWaiting ? 'on their way' : getBearingOfHeldBack(state.heldBack, operation);
  });
  const bearing = await waitAtMost(context.clock, limitMs, look);
  return isAnyInCopy() ? 'on their way' : (bearing ?? 'none');
}

/** Lists hold what is held back among all the rest. What a search finds reaches further than the local copy. */
const LISTS = ['CalendarsQuery', 'CalendarsListQuery', 'FetchEvents', 'FetchEventsLite', 'FetchInbox'];

function getBearingOfHeldBack(heldBack: HeldBack, operation: Operation): Bearing {
  const { operationName } = operation;
  if (heldBack.isEmpty) return 'none';
  if (heldBack.isTiedTo(getOperationSubject(operation))) return 'held back';
  return LISTS.includes(operationName) || operationName.startsWith('FetchHasInbox') ? 'held back' : 'none';
}
