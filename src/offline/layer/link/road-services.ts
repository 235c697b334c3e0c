/*
 * Gathers the collaborators that the road functions take as their first argument, so that each can
 * destructure just the ones it needs. It is a type alone and creates nothing.
 */
import type { OfflineContext } from '../offline-platform';
import type { OfflineFetchService } from '../prefetch/offline-fetch-service';
import type { LocalChanges } from '../queue/local-changes';
import type { ActiveQueries } from '../refresh/active-queries';
import type { LocalCopy } from '../refresh/local-copy';
import type { DataSyncService } from '../sync/data-sync-service';
import type { createLocalExecutor } from './local-executor';
import type { RunningOperations } from './running-operations';
import type { ServerSilence } from './server-silence';
import type { ShadowCalls } from './shadow-calls';

/** What the roads of the resolver link work with. */
export interface RoadServices {
  context: OfflineContext;
  changes: LocalChanges;
  dataSyncService: DataSyncService;
  fetchService: OfflineFetchService;
  activeQueries: ActiveQueries;
  localCopy: LocalCopy;
  /**
   * Typed by what the factory returns, so a change to the executor's signature shows up at compile
   * time.
   */
  executeOperationInOffline: ReturnType<typeof createLocalExecutor>;
  shadow: ShadowCalls;
  running: RunningOperations;
  silence: ServerSilence;
}
