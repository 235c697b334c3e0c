/*
 * Keeps statistics in a database on the device while they cannot be sent, and replays them later
 * in chunks. The constructor only wires up the queue; setup() starts it and then hooks it into the
 * sending of statistics, and dispose() ends its work. When the flag is off, setup() does neither.
 */
import { networkStatus } from '@/client/network';
import { scopedLocalStorage } from '@/client/user';
import {
  OFFLINE_VEXOR_ENABLED,
  OFFLINE_VEXOR_FLUSH_RETRY_DELAY,
  OFFLINE_VEXOR_MAX_PARALLEL,
  OFFLINE_VEXOR_REPLAY_CHUNK,
  OFFLINE_VEXOR_REPLAY_DELAY,
} from '@/config/constants';
import {
  defineOfflineDatabase,
  type OfflineConfigService,
  type OfflineLogger,
  type OfflineLoggerSpace,
} from '@/offline/backend';
import {
  getVexorBatchQueueSchema,
  LastWords,
  OfflineVexorBatchQueue,
  type VexorBatchTables,
} from '@/storage/services/vexor-batch-queue';
import { addSendHook } from '@/telemetry/radar';

const LAST_WORDS_KEY = 'offline-vexor-at-close';

const vexorBatchDatabase = defineOfflineDatabase<VexorBatchTables>({
  name: 'vexor-batch',
  version: 1,
  schema: { vexorBatchQueue: getVexorBatchQueueSchema() },
});

/** Statistics that are made without a network wait on the device. */
export class OfflineVexorBatchService {
  private readonly logger: OfflineLogger;
  private readonly queue: OfflineVexorBatchQueue;

  constructor(configService: OfflineConfigService, loggerSpace: OfflineLoggerSpace) {
    this.logger = loggerSpace.scope('offline-vexor');
    // With autoStart off, building the service leaves the start of the queue to setup().
    this.queue = new OfflineVexorBatchQueue({
      db: vexorBatchDatabase({ configService, logger: loggerSpace.scope('vexor-db') }),
      networkStatus: networkStatus.realStatus,
      logger: this.logger,
      flushRetryDelay: OFFLINE_VEXOR_FLUSH_RETRY_DELAY,
      maxParallel: OFFLINE_VEXOR_MAX_PARALLEL,
      replayChunk: OFFLINE_VEXOR_REPLAY_CHUNK,
      replayDelay: OFFLINE_VEXOR_REPLAY_DELAY,
      autoStart: false,
      lastWords: new LastWords({
        // localStorage works synchronously, so it can still be used while the page is closing,
        // when a database write may not finish.
        read: () => scopedLocalStorage.getAsJSON(LAST_WORDS_KEY),
        write: (requests) => scopedLocalStorage.setAsJSON(LAST_WORDS_KEY, requests),
      }),
    });
  }

  setup(): void {
    // dispose() may therefore reach a queue that was never set up.
    if (!OFFLINE_VEXOR_ENABLED) {
      this.logger.warn('[OfflineVexorBatchService#setup] skip offline vexor setup');
      return;
    }
    this.logger.info('[OfflineVexorBatchService#setup] offline vexor setup');
    this.queue.setup();
    // Comes after the queue's setup, so that the first request handed to the hook finds it
    // started.
    addSendHook(this.queue.hook);
  }

  dispose(): void {
    this.logger.warn('[OfflineVexorBatchService#dispose] offline vexor dispose');
    this.queue.dispose();
  }
}
