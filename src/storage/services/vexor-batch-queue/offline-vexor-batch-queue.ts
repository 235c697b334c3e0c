/*
 * Stores requests made offline and replays them, oldest first, when the network returns.
 * `beforeSend` puts a request into the table, or into the last words if the page is closing or the
 * table refuses it. The network listener calls `flushQueue`, which runs `processQueue` under a web
 * lock and, if sending fails, plans another run with `scheduleFlush`. A request leaves the table
 * only after it was sent, so an interrupted replay can go on later.
 */
import { chunk } from 'es-toolkit';
import { sleep } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { randomId } from '@/foundation/ids';
import { pageConsole } from '@/foundation/page';
import {
  type Database,
  DatabaseError,
  type DatabaseLogger,
  type NetworkState,
  withWebLock,
} from '@/storage/db';
import type { LastWords } from './last-words';
import { sendXhrRequest } from './send-xhr-request';
import { type StoredRequest, VexorBatchQueueStore, type VexorBatchTables } from './vexor-batch-queue-store';

interface QueueOptions {
  db: Database<VexorBatchTables>;
  networkStatus: Pick<NetworkState, 'isOnline' | 'on'>;
  logger?: Omit<DatabaseLogger, 'debug'>;
  sendRequest?: (request: StoredRequest) => Promise<void>;
  /**
   * When false, changes of the network start nothing until `setup` is called.
   */
  autoStart?: boolean;
  /** Requests in one portion, and the pause after each portion in milliseconds. */
  replayChunk?: number;
  replayDelay?: number;
  /**
   * The pause after a first failure; it doubles with each further one in a row.
   */
  flushRetryDelay?: number;
  locksResourceName?: string;
  /**
   * How many requests of a portion are sent side by side; less than 1 counts as 1.
   */
  maxParallel?: number;
  lastWords: LastWords;
}

interface RadarRequest {
  url: string;
  type?: string;
  data?: string | null;
  isPageClosing?: boolean;
}

/**
 * With the default delay the eleventh failure in a row is the first to reach this: 5000 * 2 ** 10
 * is 5,120,000.
 */
const LONGEST_RETRY_MS = 3_600_000;

/** Keeps the radar's requests while there is no network, and sends them when it is back. */
export class OfflineVexorBatchQueue {
  private readonly options: Required<QueueOptions>;
  private readonly store: VexorBatchQueueStore;
  private flushing = false;
  private flushScheduled = false;
  private initialized = false;
  private disposed = false;
  /** Replays in a row that got nothing through. */
  private failureCount = 0;
  /** Ids of requests, some of which the database may not have let go. */
  private readonly delivered = new Set<string>();
  private stopListening = noop;

  constructor(options: QueueOptions) {
    this.options = {
      logger: pageConsole,
      sendRequest: sendXhrRequest,
      autoStart: true,
      replayChunk: 10,
      replayDelay: 1000,
      flushRetryDelay: 5000,
      locksResourceName: 'daro-reza-foundation-vexor-batch',
      maxParallel: 1,
      ...options,
    };
    this.store = new VexorBatchQueueStore(options.db.use('vexorBatchQueue'));
    if (this.options.autoStart) this.setup();
  }

  /**
   * An arrow function keeps `this` when the hook is handed over as a bare callback.
   */
  readonly hook: OfflineVexorBatchQueue['beforeSend'] = (options, request) =>
    this.beforeSend(options, request);

  /** False when the request has been taken over. */
  beforeSend({ withCredentials = true }: { withCredentials?: boolean }, request: RadarRequest): boolean {
    if (this.disposed || this.options.networkStatus.isOnline()) return true;
    const { url, type: method = 'POST', data: body = null, isPageClosing } = request;
    const stored = { id: randomId(), ts: Date.now(), url, method, body, withCredentials };
    if (isPageClosing) this.options.lastWords.add(stored);
    // Reporting a failure would only make more statistics.
    else this.store.add(stored).catch(() => this.options.lastWords.add(stored));
    return false;
  }

  setup(): void {
    // A second listener would overwrite `stopListening`, and `dispose` could then no longer remove
    // the first.
    if (this.initialized) return;
    this.initialized = true;
    this.options.logger.info('[offline-vexor] setup network change listener');
    this.stopListening = this.options.networkStatus.on((isOnline) => {
      if (isOnline) void this.flushQueue();
    });
  }

  /**
   * A portion under way is still finished. A timer still pending does no harm, as `flushQueue`
   * asks `maySend` first.
   */
  dispose(): void {
    this.options.logger.warn('[offline-vexor] dispose');
    this.disposed = true;
    this.stopListening();
  }

  async flushQueue(): Promise<void> {
    if (this.flushing) return this.scheduleFlush();
    if (!this.maySend()) return;
    this.flushing = true;
    try {
      // Whoever holds the lock sends for all.
      await withWebLock(this.options.locksResourceName, () => this.processQueue(), { ifAvailable: true });
    } catch (error) {
      this.options.logger.error('[offline-vexor] resend failed', { error });
      // No timer here: the requests wait for the next change to online or another call.
      if (error instanceof DatabaseError) return;
      // Some networks block the address for good.
      this.scheduleFlush(Math.min(this.options.flushRetryDelay * 2 ** this.failureCount, LONGEST_RETRY_MS));
      // Raised after the delay is worked out, so the first pause is not doubled yet: 5000, 10000,
      // 20000.
      this.failureCount += 1;
    } finally {
      this.flushing = false;
    }
  }

  scheduleFlush(delayMs = this.options.flushRetryDelay): void {
    // One timer is enough; while it is pending, later calls are dropped together with their delay.
    if (this.flushScheduled) return;
    this.flushScheduled = true;
    setTimeout(() => {
      // Cleared before the run, or a run that fails could not plan the next one.
      this.flushScheduled = false;
      void this.flushQueue();
    }, delayMs);
  }

  private maySend(): boolean {
    return !this.disposed && this.options.networkStatus.isOnline();
  }

  private async processQueue(): Promise<void> {
    const { lastWords, logger, maxParallel, replayChunk, replayDelay, sendRequest } = this.options;
    const send = async (request: StoredRequest) => {
      // If the deletion below failed earlier, the request turns up again and is now only deleted,
      // not sent twice.
      if (!this.delivered.has(request.id)) await sendRequest(request);
      this.delivered.add(request.id);
      this.failureCount = 0;
      await this.store.delete([request.id]);
    };
    logger.info('[offline-vexor] start process queue');
    for (const request of lastWords.read()) {
      // Stored first and removed second: if the write fails, the request is still among the last
      // words.
      await this.store.add(request);
      lastWords.remove(request);
    }
    while (this.maySend()) {
      const portion = await this.store.takePortion(replayChunk);
      if (portion.length === 0) break;
      // Groups go one after another. A failure ends the run, and what was not deleted is found
      // again by the next one.
      for (const group of chunk(portion, Math.max(1, maxParallel))) await Promise.all(group.map(send));
      await sleep(replayDelay);
    }
    logger.info('[offline-vexor] queue processed');
  }
}
