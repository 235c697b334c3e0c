/*
 * Gathers the offline flags into one settings object, which the page's platform reads when it is
 * created and hands on through the context.
 */
import {
  FOUNDATION_BACK_SYNC_M_RTRS,
  FOUNDATION_CALDAV_SYNC_INT,
  FOUNDATION_DEFAULT_PRECACHE_OFFSET,
  FOUNDATION_EETAG_INTERVAL_STEP,
  FOUNDATION_EVENTS_VALID_DEBNC,
  FOUNDATION_HANDLE_MUTATIONS_OFFLINE,
  FOUNDATION_INTERVAL_STEP,
  FOUNDATION_PREFTCH_ATTNDS,
  FOUNDATION_PRELOAD_AB,
  FOUNDATION_SLEEP_TIME,
  OFFLINE_FIRST,
  UPD_Q_D_MW,
  UPD_Q_D_T,
} from '@/config/constants';

/** What the flags say about offline work. Steps and offsets are in units of 30 days. */
export function readOfflineSettings() {
  // A step or offset of 2 stands for 60 days; names that end in Ms are plain milliseconds.
  return {
    isOfflineFirst: OFFLINE_FIRST,
    handlesMutations: FOUNDATION_HANDLE_MUTATIONS_OFFLINE,
    maxReplayAttempts: FOUNDATION_BACK_SYNC_M_RTRS,
    caldavSyncIntervalMs: FOUNDATION_CALDAV_SYNC_INT,
    defaultPrecacheOffset: FOUNDATION_DEFAULT_PRECACHE_OFFSET,
    intervalStep: FOUNDATION_INTERVAL_STEP,
    etagIntervalStep: FOUNDATION_EETAG_INTERVAL_STEP,
    stepPauseMs: FOUNDATION_SLEEP_TIME,
    firstAttendees: FOUNDATION_PREFTCH_ATTNDS,
    preloadsAddressBook: FOUNDATION_PRELOAD_AB,
    revalidationDelayMs: FOUNDATION_EVENTS_VALID_DEBNC,
    refreshDelayMs: UPD_Q_D_T,
    refreshMaxWaitMs: UPD_Q_D_MW,
  };
}

/**
 * Derived from the object, so a setting added there is part of the type at once.
 */
export type OfflineSettings = ReturnType<typeof readOfflineSettings>;
