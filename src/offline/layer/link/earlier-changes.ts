import type { FetchResult, Operation } from '@apollo/client/core';
import { createOpenPromise } from '@/foundation/async';
import { isMutationOperation } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import { waitAtMost } from '../clock';
import { getOperationSubject } from '../queue/change-subject';
import { SILENCE_WAIT_MS } from '../queue/local-changes';
import type { HeldBack } from '../queue/sending-plan';
import type { RoadServices } from './road-services';

/** How long an operation waits for the queue. A slow database must not hold up the calendar online. */
const QUEUE_WAIT_MS = { query: 250, mutation: 10_000 };

/**
 * What earlier changes mean for an operation. The server does not know those that are on their way, and will soon; those
 * that are held back it may not know for days.
 */
export type Bearing = 'none' | 'on their way' | 'held back';

/** The changes that were made before an operation, for as long as the server may not know them. */
export class EarlierChanges {
  /** The last one that a screen has made. */
  private last = { ended: Promise.resolve(), giveUpRequest: noop };

  constructor(private readonly services: RoadServices) {}

  /** Gives those that wait their chance to go out. */
  async send(limitMs = QUEUE_WAIT_MS.mutation): Promise<void> {
    const { context, dataSyncService, silence } = this.services;
    await waitAtMost(context.clock, silence.shorten(limitMs), dataSyncService.backendSync.whenSent());
  }

  /**
   * One change after the other: one that has to be repeated would undo a later one that is through already. For a
   * request that hangs nobody waits long, and without a network not at all: it is given up, and repeated from the queue.
   */
  async takeTurn(answer: () => Promise<FetchResult>, giveUpRequest: () => void): Promise<FetchResult> {
    const { clock, networkStatus } = this.services.context;
    const { promise: ended, resolve: end } = createOpenPromise();
    const before = this.last;
    this.last = { ended, giveUpRequest };
    try {
      if (networkStatus.isOnline()) await waitAtMost(clock, QUEUE_WAIT_MS.mutation, before.ended);
      before.giveUpRequest();
      await waitAtMost(clock, SILENCE_WAIT_MS.mutation, before.ended);
      return await answer();
    } finally {
      end();
    }
  }

  /** Also sees to it that they go out: a form's web view closes before its change has left. */
  async getBearing(operation: Operation): Promise<Bearing> {
    const { changes, dataSyncService, running, shadow } = this.services;
    const isMutation = isMutationOperation(operation);
    const { clock, isDatabaseHealthy, unsentFlag } = this.services.context;
    // A copy that can no longer be written is without those that are being made, and takes no others.
    const isAnyInCopy = () => running.hasMutations && isDatabaseHealthy();
    if (isAnyInCopy()) return 'on their way';
    if (isMutation && running.isBefore(operation))
      await waitAtMost(clock, SILENCE_WAIT_MS.mutation, shadow.whenChangesEnd());
    const waitMs = unsentFlag.get() ? SILENCE_WAIT_MS : QUEUE_WAIT_MS;
    const limitMs = isMutation ? waitMs.mutation : waitMs.query;
    const look = changes.readPatiently(limitMs).then((state): Bearing => {
      if (!running.hasMutations) dataSyncService.backendSync.attendTo(state);
      return state.isWaiting ? 'on their way' : getBearingOfHeldBack(state.heldBack, operation);
    });
    const bearing = await waitAtMost(clock, limitMs, look);
    return isAnyInCopy() ? 'on their way' : (bearing ?? 'none');
  }
}

/** Lists hold what is held back among all the rest. What a search finds reaches further than the local copy. */
const LISTS = ['CalendarsQuery', 'CalendarsListQuery', 'FetchEvents', 'FetchEventsLite', 'FetchInbox'];

function getBearingOfHeldBack(heldBack: HeldBack, operation: Operation): Bearing {
  const { operationName } = operation;
  if (heldBack.isEmpty) return 'none';
  if (heldBack.isTiedTo(getOperationSubject(operation))) return 'held back';
  return LISTS.includes(operationName) || operationName.startsWith('FetchHasInbox') ? 'held back' : 'none';
}
