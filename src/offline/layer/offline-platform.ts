import type { NetworkStatus } from '@/client/network';
import type { VexorParams } from '@/foundation/page';
import type { OfflineBackend, OfflineEnvironment, OfflineLoggerSpace, ServerEvent } from '@/offline/backend';
import type { SyncNotice, SyncNoticeDetail } from '@/offline/status';
import type { WithLock } from '@/storage/db';
import type { Clock } from './clock';
import type { OfflineSettings } from './offline-settings';
import type { RefreshReason } from './refresh/refresh-reason';

/** Makes a call of the worker's backend out of the page's own function for the same work. */
export type Delegate = <A extends unknown[], R>(
  method: keyof OfflineBackend['operations'],
  local: (...args: A) => Promise<R>,
) => (...args: A) => Promise<R>;

/** A note outside the databases, which can be read at once however busy they are. */
export interface SharedFlag {
  get(): boolean;
  set(value: boolean): void;
}

/** All that the offline client knows of the world. The page has one; a test gives each of its tabs its own. */
export interface OfflinePlatform {
  settings: OfflineSettings;
  environment: Omit<OfflineEnvironment, 'login'>;
  /** The login's own when absent. */
  loggerSpace?: OfflineLoggerSpace;
  networkStatus: Pick<
    NetworkStatus,
    'isOnline' | 'isRealOnline' | 'onDoubt' | 'onReal' | 'forceViewStatus' | 'resetForcedViewStatus'
  >;
  clock: Clock;
  /** Shared by all tabs over the same databases. */
  withLock: WithLock;
  /** Shared likewise: whether the queue may hold changes. */
  unsentFlag: SharedFlag;
  delegate: Delegate;
  isDatabaseHealthy: () => boolean;
  /** Settles once the person can see this web view: another may lie over it. */
  whenVisible: () => Promise<void>;
  /** Settles once it is clear that this page is not just ending: one that does loses its requests first. */
  whenStaying: () => Promise<void>;
  sendStatistic: (name: string, params?: VexorParams) => void;
  showSyncNotice: (notice: SyncNotice, detail?: SyncNoticeDetail) => void;
  onQueriesUpdated?: (event: { reason: RefreshReason }) => void;
  onRunningMutationsChange?: (isAnyRunning: boolean) => void;
  /** Gets the events that are fetched for the local copy, to keep their attachments too. */
  scheduleSaveFromEvents?: (events: readonly ServerEvent[], reason: 'runtime-sync' | 'caldav-sync') => void;
}

/** What the services of one offline client share. */
export interface OfflineContext extends OfflinePlatform {
  loggerSpace: OfflineLoggerSpace;
}
