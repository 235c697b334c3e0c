/*
 * Keeps the operations and mutations in flight in two sets, and marks operations that overlap a
 * mutation so that their answers are not saved. Both save methods hand back the function that ends
 * their entry. sendShadowMutation calls the one for a mutation after settling or putting off the
 * change, before any replay or sync.
 */
import type { Operation } from '@apollo/client/core';
import type { OfflineLogger } from '@/offline/backend';
import {
  setDeleteOfflineCreatedDisallowed,
  setOfflineCacheSaveDisallowed,
} from '@/offline/backend/operations';
import { getOperationSubject, isTied } from '../queue/change-subject';
import { summarizeOperation } from './graphql-results';

interface RunningOperationsInit {
  prefetchService: { pause(): void; resume(): void };
  logger: OfflineLogger;
  onChange?: (isAnyMutationRunning: boolean) => void;
}

export function setSaveDisallowed(operation: Operation, isDisallowed: boolean): void {
  setDeleteOfflineCreatedDisallowed(operation, isDisallowed);
  setOfflineCacheSaveDisallowed(operation, isDisallowed);
}

function getNames(operations: Iterable<Operation>): string[] {
  return [...operations].map(({ operationName }) => operationName);
}

/** What this page has in flight. No answer that overlaps one of its mutations is stored. */
export class RunningOperations {
  private readonly runningOperations = new Set<Operation>();
  /** On the offline-first road, until the server has answered. */
  private readonly runningMutations = new Set<Operation>();

  constructor(private readonly init: RunningOperationsInit) {}

  get hasMutations(): boolean {
    return this.runningMutations.size > 0;
  }

  /** Whether the change has to come after one of them. */
  isBefore(mutation: Operation): boolean {
    const subject = getOperationSubject(mutation);
    return [...this.runningMutations].some((running) => isTied(getOperationSubject(running), subject));
  }

  get mutationNames(): string[] {
    return getNames(this.runningMutations);
  }

  /** The answered function ends the entry. */
  saveRunningOperation(operation: Operation): () => void {
    this.runningOperations.add(operation);
    // Covers mutations that are already running; those that start later set the mark themselves.
    setSaveDisallowed(operation, this.hasMutations);
    return () => this.runningOperations.delete(operation);
  }

  /** The answered function ends the entry. */
  saveRunningMutation(mutation: Operation): () => void {
    const { prefetchService, logger, onChange } = this.init;
    prefetchService.pause();
    this.runningMutations.add(mutation);
    logger.info('add saved running mutation', {
      ...summarizeOperation(mutation),
      running: this.mutationNames,
    });
    // Operations begun before this mutation may bring answers from before the change. The mark
    // stays when the mutation ends, since such an answer can still arrive afterwards.
    for (const operation of this.runningOperations) setSaveDisallowed(operation, true);
    onChange?.(true);
    logger.info('disallow saved running operations delete offline created entities', {
      operations: getNames(this.runningOperations),
    });

    return () => {
      // A second call finds nothing to delete, so it neither resumes prefetching nor reports
      // again.
      if (!this.runningMutations.delete(mutation)) return;
      // Of two running mutations, the first to end leaves prefetching paused and reports true; the
      // last resumes it and reports false.
      if (!this.hasMutations) prefetchService.resume();
      onChange?.(this.hasMutations);
      logger.info('delete saved running mutation', summarizeOperation(mutation));
    };
  }
}
