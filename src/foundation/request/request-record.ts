import type { AxiosProgressEvent } from 'axios';
import { hasKey, isFunction, isNumber } from '@/foundation/guards';
import { createUuid } from '@/foundation/ids';
import { PathAccessor } from '../models/attributes/path-accessor';
import { Emitter } from '../models/events/emitter';
import type { CustomTransport } from './http-client';
import type { SourcePosition } from './log/source-position';
import { type RequestLike, requestSettings } from './request-context';
import type { ExchangeRecord } from './transport';

export interface RequestOptions {
  type?: string;
  headers?: Record<string, string>;
  /** Leaves out the header "X-Request-Id". */
  withoutRequestId?: boolean;
  /** Retries left. */
  retries?: number;
  /** Sends at once, past batches and the queue. */
  force?: boolean;
  /** `false` keeps the request out of an open batch. */
  batch?: boolean;
  /** `false` keeps caches from answering a GET that has parameters. */
  cache?: boolean;
  /** Milliseconds. */
  timeout?: number;
  dataType?: string;
  responseType?: string;
  /** Name of the callback parameter for the data type "jsonp". */
  jsonp?: string;
  withCredentials?: boolean;
  xhrFields?: { withCredentials?: boolean };
  onUploadProgress?: (event: AxiosProgressEvent) => void;
  onDownloadProgress?: (event: AxiosProgressEvent) => void;
  transport?: CustomTransport;
  postProcessing?: (request: RequestRecord, body: unknown) => void;
  signal?: AbortSignal;
  /** Label of the log entries. */
  logger?: string;
  loggerMeta?: SourcePosition;
  /** Whatever a layer above needs to find again on the request. */
  [option: string]: unknown;
}

/** A time to wait before a retry: a promise, or a function that is given the two ways to end it. */
export type RetryWait =
  PromiseLike<unknown> | ((resolve: (value?: unknown) => void, reject: (reason?: unknown) => void) => void);

type Mapper = ((value: unknown) => unknown) | { map: (value: unknown) => unknown };

function applyMapper(mapper: Mapper, value: unknown): unknown {
  return isFunction(mapper) ? mapper(value) : mapper.map(value);
}

function isMapper(value: unknown): value is Mapper {
  return isFunction(value) || (hasKey(value, 'map') && isFunction(value.map));
}

/** What is known of a request and of its answer. */
export class RequestRecord extends Emitter implements RequestLike {
  readonly uuid = createUuid();
  readonly url: string;
  readonly type: string;
  data: unknown;
  readonly options: RequestOptions;
  startTime = Date.now();
  /** 0 until the request has ended. */
  endTime = 0;
  duration = 0;
  pending = false;
  aborted = false;
  retries: number;
  status: number | undefined;
  statusText = '';
  readyState = 0;
  responseText = '';
  body: unknown;
  error: unknown = null;
  xhr: ExchangeRecord | undefined;
  rev: number | undefined;
  requestID: string | null = null;
  host: string | null = null;
  batched = false;

  constructor(url: string, data: unknown, options: RequestOptions) {
    super();
    this.url = url;
    this.data = data;
    this.options = options;
    this.type = (options.type ?? 'POST').toUpperCase();
    this.retries = options.retries ?? requestSettings.retries;
  }

  isOK(): boolean {
    return isNumber(this.status) && this.status >= 200 && this.status < 300 && !this.error;
  }

  getResponseHeader(name: string): string | null {
    return this.xhr?.getResponseHeader(name) ?? null;
  }

  getAllResponseHeaders(): string {
    return this.xhr?.getAllResponseHeaders() ?? '';
  }

  /** Reads a member by its path, as in "body.token". */
  get(path: string, fallback?: unknown): unknown {
    return Reflect.apply(PathAccessor.prototype.get, this, [path, fallback]);
  }

  is(query: string): boolean {
    return Reflect.apply(PathAccessor.prototype.is, this, [query]);
  }

  has(query: string): boolean {
    return Reflect.apply(PathAccessor.prototype.has, this, [query]);
  }

  /** The body through the mapper, or, with a record of mappers, its members through one each. */
  map(mapper: Mapper | Record<string, Mapper>): unknown {
    if (isMapper(mapper)) return applyMapper(mapper, this.get('body'));
    return Object.fromEntries(
      Object.entries(mapper).map(([key, member]) => [key, applyMapper(member, this.get(`body.${key}`))]),
    );
  }

  protected reset(): void {
    this.endTime = 0;
    this.duration = 0;
    this.status = undefined;
    this.statusText = '';
    this.responseText = '';
    this.readyState = 0;
    this.body = undefined;
    this.error = null;
    this.pending = true;
    this.aborted = false;
    this.retries = this.options.retries ?? requestSettings.retries;
  }

  protected readExchange(): void {
    const { xhr } = this;
    if (!xhr) return;
    this.status ??= xhr.status;
    this.statusText = xhr.statusText;
    this.readyState = xhr.readyState;
    this.responseText = xhr.responseText;
    this.requestID = xhr.getResponseHeader('x-korvalo-request-id');
    this.host = xhr.getResponseHeader('x-host');
  }

  /** What the log shows of the request. */
  protected describe(): object {
    const { rev, url, data, type, startTime, duration, status, statusText, readyState, requestID, host } =
      this;
    const httpStatus = this.xhr?.status || status;
    const responseText = httpStatus === 200 ? undefined : this.responseText;
    const { headers } = this.options;
    return {
      rev,
      url,
      data,
      type,
      headers,
      startTime,
      duration,
      status: httpStatus,
      statusText,
      readyState,
      responseText,
      requestID,
      host,
    };
  }
}
