import { tracerHost } from '@/config/default-addresses';
import { tryOr } from '@/foundation/functions';
import { createBatchItem, type TracerUploaderOptions } from './batch-item';
import type { TracerErrorRecord } from './error-store';
import { getPlainBody, gzipTracerBody, type TracerBody } from './gzip-body';
import { isTracerFeatureMuted, muteTracerFeature } from './mutes';
import { getTracerInstance } from './page-record';
import { sendTracerRequest } from './send-request';

const BATCH_SIZE = 20;
const FIRST_UPLOAD_MS = 1000;
const UPLOAD_INTERVAL_MS = 15_000;
const SAME_STACK_INTERVAL_MS = 10_000;
/** Each is repeated until it is answered, which is never where a network blocks the service. */
const MOST_UNANSWERED = 3;
/** Browsers take no more when the page closes. */
const MAX_BEACON_BYTES = 60_000;
/** What the reports of a closing page may take along of the log, in all: with the whole log none would get away. */
const CLOSING_LOG_LENGTH = 15_000;

/** Sends the errors of the store in batches. */
export class TracerCrashUploader {
  private isUnloading = false;
  private timer: ReturnType<typeof setTimeout> | undefined;
  private unanswered = 0;
  /** When each of the latest stacks was seen. */
  private readonly stackTimes = new Map<string, number>();

  constructor(private readonly options: TracerUploaderOptions) {
    window.addEventListener('beforeunload', this.onBeforeUnload);
    this.setUploadTask(FIRST_UPLOAD_MS);
  }

  forceUpload(): void {
    clearTimeout(this.timer);
    void this.uploadBatch();
  }

  setUploadTask(delayMs = UPLOAD_INTERVAL_MS): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => {
      this.isUnloading = false;
      void this.uploadBatch();
    }, delayMs);
  }

  async uploadBatch(): Promise<void> {
    // The next answer leads on to what waits in the store.
    if (this.unanswered >= MOST_UNANSWERED && !this.isUnloading) return;
    const { errors } = getTracerInstance().inner;
    const records = errors && !isTracerFeatureMuted('crashUpload') ? errors.dequeue(BATCH_SIZE) : [];
    const logLength = this.isUnloading ? CLOSING_LOG_LENGTH / records.length : Number.POSITIVE_INFINITY;
    const items = records
      .filter((record) => this.isNews(record))
      .map((record) => ({ ...record, log: record.log?.slice(-logLength) }))
      // One that cannot be described must not cost the others their report.
      .flatMap((record) => tryOr(() => [createBatchItem(record, this.options)], []));
    if (items.length === 0) {
      this.setUploadTask();
      return;
    }
    if (!this.isUnloading) this.unanswered += 1;
    const text = JSON.stringify(items);
    const plain = getPlainBody(text);
    // A closing page has no time left to compress.
    if (this.isUnloading && plain.data.size <= MAX_BEACON_BYTES) this.send(plain);
    else this.send(await gzipTracerBody(text));
  }

  readonly onBeforeUnload = (): void => {
    this.isUnloading = true;
    // The browser takes them over, and tells of no answer.
    this.unanswered = 0;
    this.forceUpload();
  };

  destroy(): void {
    clearTimeout(this.timer);
    window.removeEventListener('beforeunload', this.onBeforeUnload);
  }

  /** Errors without a stack say nothing, and one that keeps coming says the same each time. */
  private isNews({ errorStack, timestamp }: TracerErrorRecord): boolean {
    for (const [stack, seenAt] of this.stackTimes) {
      if (timestamp - seenAt > SAME_STACK_INTERVAL_MS) this.stackTimes.delete(stack);
    }
    if (!errorStack || this.stackTimes.has(errorStack)) return false;
    this.stackTimes.set(errorStack, timestamp);
    return true;
  }

  private send({ data, compressType }: TracerBody): void {
    const { appToken, apiHost = tracerHost } = this.options;
    sendTracerRequest({
      isUnload: this.isUnloading,
      apiHost,
      path: '/api/crash/uploadBatch',
      query: { crashToken: appToken, compressType },
      data,
      onEnd: () => {
        this.unanswered = Math.max(0, this.unanswered - 1);
        this.setUploadTask(0);
      },
      onMute: (ms) => muteTracerFeature('crashUpload', ms),
    });
    // Nobody answers a beacon. And a link to another app announces a closing page, too, which then stays.
    if (this.isUnloading) this.setUploadTask();
  }
}
