import type { AxiosRequestConfig, ResponseType } from 'axios';
import { createOpenPromise } from '@/foundation/async';
import { listen, noop } from '@/foundation/functions';
import { isFunction, isPromiseLike, isString } from '@/foundation/guards';
import { safeJsonParse } from '@/foundation/plain-data';
import { EmitterEvent } from '../models/events/emitter-event';
import { addToBatch, type BatchMember } from './batch-state';
import { Entry } from './log/entry';
import { plexolog } from './log/plexolog';
import { parseQueryString } from './query-string';
import { activeTransports, requestEvents, requestQueue, requestSettings, revisions } from './request-context';
import type { QueuedRequest } from './request-queue';
import { type RequestOptions, RequestRecord, type RetryWait } from './request-record';
import { type ExchangeRecord, Transport, type TransportOptions } from './transport';

const DEFAULT_LABEL = 'request';
/** Error and event of an answer that came from a Wi-Fi login page. */
const LOST_WIFI = 'losswifiauth';

const BINARY_TYPES: readonly string[] = ['arraybuffer', 'blob', 'document', 'stream', 'formdata'];

function isBinaryType(type: string | undefined): type is ResponseType {
  return type !== undefined && BINARY_TYPES.includes(type);
}

/**
 * One request of the data layer. It can be awaited, and then gives itself; afterwards it tells everything that is
 * known about the exchange.
 */
export class Request extends RequestRecord implements PromiseLike<RequestRecord>, BatchMember {
  private readonly outcome = createOpenPromise<RequestRecord>();
  private transport: Transport | undefined;
  private queued: QueuedRequest | undefined;
  private scopeEntry: Entry | undefined;
  private resultEntry: Entry | undefined;

  /** Sends the request, or lines it up in the open batch or the queue. */
  start(): this {
    const { force, batch, withoutRequestId, signal } = this.options;
    if (!withoutRequestId) this.options.headers = { ...this.options.headers, 'X-Request-Id': this.uuid };
    requestEvents.trigger('start', this);

    if (force) {
      void this.settle(this.send());
    } else if (batch !== false && addToBatch(this)) {
      this.batched = true;
    } else if (requestQueue.isBusy || (this.type === 'POST' && requestSettings.safeMode)) {
      this.queued = { type: this.type, send: () => this.settle(this.send()) };
      requestQueue.add(this.queued);
    } else {
      void this.settle(this.send());
    }
    if (signal) this.obey(signal);
    return this;
  }

  /** Sends the request now; the promise follows this exchange and the retries that its failure starts. */
  async send(options?: RequestOptions): Promise<RequestRecord> {
    this.queued = undefined;
    Object.assign(this.options, options);
    requestSettings.beforeSend?.(this);
    this.reset();
    const transport = new Transport(this.getHttpConfig(), this.getTransportOptions());
    this.transport = transport;
    this.xhr = transport;
    if (!this.options.force) activeTransports.push(transport);
    this.logStart();
    const { error, data } = await transport.outcome;
    const place = activeTransports.indexOf(transport);
    if (place >= 0) activeTransports.splice(place, 1);
    return this.end(error, data);
  }

  abort(reason: unknown = 'abort'): void {
    if (this.endTime > 0) return;
    this.aborted = true;
    if (this.transport) {
      this.transport.abort(reason);
      return;
    }
    // Not sent yet, or sent with others: it ends alone.
    if (this.queued) requestQueue.remove(this.queued);
    this.status = 0;
    this.statusText = String(reason);
    void this.settle(this.end(reason));
  }

  /**
   * Sends the request again after the wait: this very object, or a new one with the same data. Fails with the request
   * when no retry is left or the wait fails.
   */
  async retry(wait?: RetryWait, isInPlace = false): Promise<RequestRecord> {
    if (this.retries <= 0) throw this.createView();
    const options = isInPlace ? this.options : { ...this.options };
    options.retries = this.retries - 1;
    options.logger = `retry:${this.label}`;
    try {
      await (isFunction(wait) ? new Promise(wait) : wait);
    } catch {
      throw this.createView();
    }
    // Given up during the wait, when there was nothing to abort.
    if (options.signal?.aborted) {
      this.aborted = true;
      throw this.createView();
    }
    if (isInPlace) return this.send();
    return this.copy(options).start();
  }

  /** Takes in how the exchange went. An error listener may answer with a retry, whose outcome then counts. */
  async end(error?: unknown, body?: unknown): Promise<RequestRecord> {
    this.readExchange();
    this.endTime = Date.now();
    this.duration = this.endTime - this.startTime;
    this.pending = false;
    if (requestSettings.parseRev) this.takeRevision(requestSettings.parseRev(this, body));

    const failure = requestSettings.lossWiFiAuthDetect(this, error) ? LOST_WIFI : error;
    this.options.postProcessing?.(this, body);
    if (failure) {
      this.error = failure;
      this.logEnd('fail');
      const retried = this.tellError(failure);
      if (retried) {
        requestEvents.trigger('end', this);
        return retried;
      }
    } else {
      this.body = body;
      this.logEnd('done');
    }
    requestEvents.trigger('end', this);
    this.trigger('end', this);
    if (this.isOK()) return this.createView();
    throw this.createView();
  }

  endInBatch(xhr: ExchangeRecord | undefined, error: unknown, body?: unknown): void {
    if (this.aborted) return;
    this.xhr = xhr;
    void this.settle(this.end(error, body));
  }

  /** Takes over an exchange that has already taken place. */
  adopt(xhr: ExchangeRecord): this {
    this.xhr = xhr;
    this.readExchange();
    this.endTime = Date.now();
    if (this.isOK()) this.adoptBody(safeJsonParse(xhr.responseText, undefined));
    if (this.isOK()) this.outcome.resolve(this.createView());
    else this.outcome.reject(this.createView());
    // Whoever adopts an exchange looks at it at once; nobody has to wait for its outcome.
    this.outcome.promise.catch(noop);
    return this;
  }

  /** Whether the other one stands for the same exchange. */
  equals(other: unknown): boolean {
    return other instanceof Request && other.outcome === this.outcome;
  }

  // biome-ignore lint/suspicious/noThenProperty: awaiting a request is how its callers use it.
  then<R = RequestRecord, E = never>(
    onResolved?: ((request: RequestRecord) => R | PromiseLike<R>) | null,
    onRejected?: ((reason: unknown) => E | PromiseLike<E>) | null,
  ): Promise<R | E> {
    return this.outcome.promise.then(onResolved, onRejected);
  }

  catch<E>(onRejected: (reason: unknown) => E | PromiseLike<E>): Promise<RequestRecord | E> {
    return this.then(undefined, onRejected);
  }

  finally(onSettled: () => void): Promise<RequestRecord> {
    return this.outcome.promise.finally(onSettled);
  }

  protected adoptBody(body: unknown): void {
    this.body = body;
  }

  /** A new request like this one. */
  protected copy(options: RequestOptions): Request {
    return new Request(this.url, this.data, options);
  }

  private get label(): string {
    return this.options.logger ?? DEFAULT_LABEL;
  }

  private settle(outcome: Promise<RequestRecord>): Promise<RequestRecord> {
    this.outcome.resolve(outcome);
    return outcome;
  }

  /** The request for whoever waited for it: awaiting it once more would never end if it could be awaited itself. */
  private createView(): RequestRecord {
    // biome-ignore lint/suspicious/noThenProperty: this takes the member away.
    return Object.create(this, { then: { value: undefined } });
  }

  private obey(signal: AbortSignal): void {
    const abort = () => this.abort(signal.reason);
    if (signal.aborted) {
      abort();
      return;
    }
    const stopListening = listen(signal, 'abort', abort);
    this.outcome.promise.then(stopListening, stopListening);
  }

  private takeRevision(rev: number): void {
    this.rev = rev;
    revisions.lastRev = rev;
    revisions.maxRev = Math.max(revisions.maxRev, rev);
  }

  /** Gives the retry that a listener started, if one did. */
  private tellError(error: unknown): PromiseLike<RequestRecord> | undefined {
    const event = new EmitterEvent(error === LOST_WIFI ? LOST_WIFI : 'error');
    requestEvents.trigger(event, this);
    // A listener that gives the request itself would make it wait for its own end.
    if (isPromiseLike<RequestRecord>(event.result) && event.result !== this) return event.result;
    if (error === LOST_WIFI && !event.isDefaultPrevented()) requestSettings.locationReload(this);
    return undefined;
  }

  private getHttpConfig(): AxiosRequestConfig {
    const { headers, responseType, withCredentials, xhrFields, onUploadProgress, onDownloadProgress } =
      this.options;
    const isGet = this.type === 'GET';
    const data = isGet && isString(this.data) ? parseQueryString(this.data) : this.data;
    return {
      url: this.url,
      method: this.type,
      headers,
      [isGet ? 'params' : 'data']: data,
      ...(isBinaryType(responseType) ? { responseType } : undefined),
      withCredentials: Boolean(withCredentials ?? xhrFields?.withCredentials),
      onUploadProgress,
      onDownloadProgress,
      travelOptions: {
        transport: this.options.transport,
        jsonpParam: this.options.dataType === 'jsonp' ? (this.options.jsonp ?? 'callback') : undefined,
        isFresh: isGet && !this.options.cache,
        beforeSend: (config) => void this.trigger('beforesend', config),
      },
    };
  }

  private getTransportOptions(): TransportOptions {
    const expected = this.options.responseType ?? this.options.dataType;
    return {
      isJson: expected === 'json',
      isRaw: Boolean(expected),
      timeout: this.options.timeout,
      returnInvalidJSON: requestSettings.returnInvalidJSON,
    };
  }

  private logStart(): void {
    if (plexolog.disabled) return;
    this.scopeEntry = plexolog.scope(`[[${this.label}]]`, this.describe(), this.options.loggerMeta);
    const result = this.scopeEntry.add(`${this.label}:pending`);
    this.resultEntry = result instanceof Entry ? result : undefined;
  }

  private logEnd(outcome: 'done' | 'fail'): void {
    this.scopeEntry?.setArgs(this.describe());
    if (this.resultEntry) this.resultEntry.label = `[[${this.label}:${outcome}]]`;
  }
}
