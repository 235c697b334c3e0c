/*
 * Sends requests to the mail API and repeats those that failed when a registered handler offers
 * something to wait for. A call settles the address, adds the account's parameters, passes the
 * data through the optional serializer and goes out through the shared request module with the
 * instance as owner. The owner later leads a failure back to that instance's handlers, and
 * keepSession and token() write into the settings that the next call reads. Settings and own
 * handlers belong to one instance; base handlers, listeners and mocks are shared.
 */
import { once } from 'es-toolkit';
import { isPlainObject, isString } from '@/foundation/guards';
import type { EmitterEvent } from '../../models/events/emitter-event';
import { request, sendAs } from '../request';
import { Request } from '../request-object';
import type { RequestOptions, RequestRecord, RetryWait } from '../request-record';
import { createSetup, type Setup } from '../settings';
import type { TestAnswerDefinition } from '../test-answers';
import type { ExchangeRecord } from '../transport';
import { MailRequest, type MailRequestOwner, type RawMailResponse } from './mail-request';
import { codes, statuses } from './status-names';

export interface MailApiSettings {
  version: number;
  baseUrl: string;
  /** Base of relative paths, without a version part. */
  apiBaseUrl?: string;
  /** Milliseconds; 0 means none. */
  timeout: number;
  email: string;
  token: string;
  /**
   * Null leaves the parameter out of requests; false is still sent.
   */
  htmlencoded: boolean | null;
  /** Sends methods other than GET, POST and PUT as POST. */
  emulateHTTP: boolean;
  session: unknown;
  access_token?: string;
  utm?: string;
  referrer?: string;
  dataSerializer?: (data: Record<string, unknown>) => unknown;
  parseResponse?: (response: RawMailResponse) => unknown;
}

/** Takes over requests that failed in a certain way. */
export interface MailErrorHandler {
  /** As for the request's `is`: "denied:token" is the status of that name with that body. */
  status: string;
  /** What to wait for before the request is sent again, or nothing to leave the failure alone. */
  process: (request: RequestRecord, api: MailApi) => RetryWait | null | undefined;
}

/**
 * The omitted status and content type are set by addMock: mocks answer with HTTP 200 and JSON, and
 * a failure is told by the envelope's status.
 */
export interface MailMockDefinition extends Omit<TestAnswerDefinition, 'url' | 'status' | 'contentType'> {
  /** Path of the method. */
  url?: string;
  /** Members of the envelope, unless `responseText` gives the whole answer. */
  body?: unknown;
  status?: number;
  email?: string;
  htmlencoded?: unknown;
  last_modified?: unknown;
  rev?: number;
}

export interface MailMock {
  (path: string, definition: MailMockDefinition): void;
  (definition: MailMockDefinition): void;
  once: (path: string, definition: MailMockDefinition) => void;
  clear: () => void;
}

const DEFAULT_SETTINGS: Readonly<MailApiSettings> = {
  version: 1,
  baseUrl: '//mail.korvalo.example/api',
  timeout: 10_000,
  email: '',
  token: '',
  htmlencoded: false,
  emulateHTTP: true,
  session: '',
};

const MOCK_RESPONSE_TIME_MS = 15;
const PLAIN_METHODS = ['GET', 'POST', 'PUT'];

/** Handlers of every instance. */
const baseErrorHandlers: MailErrorHandler[] = [];

function addHandler(handlers: MailErrorHandler[], handler: MailErrorHandler): void {
  // The first handler attached to any instance subscribes to the shared request's errors, once for
  // all of them; a second subscription would ask the handlers twice about one failure.
  startHandlingErrors();
  // The same status with the same function is kept once; an equal arrow function made anew counts
  // as another handler.
  const isKnown = handlers.some(
    ({ status, process }) => status === handler.status && process === handler.process,
  );
  if (!isKnown) handlers.push(handler);
}

function joinSlashes(path: string): string {
  // A double slash at the start has no character before it and stays, so '//other//x' becomes
  // '//other/x'.
  return path.replace(/([^/])\/{2,}/g, '$1/');
}

function joinToBase(base: string, path: string): string {
  // Just the path's slashes are collapsed, so a base such as '//h/api' keeps its own: with
  // 'v2//users' it gives '//h/api/v2/users'.
  return path.includes(base) ? path : `${base.replace(/\/$/, '')}${`/${path}`.replace(/\/{2,}/g, '/')}`;
}

/** Gives the request a chance to be repeated by the handlers, the latest first, the instance's own last of all. */
function retryByHandlers(event: EmitterEvent, failed: RequestRecord): Promise<RequestRecord> | undefined {
  if (failed.options.skipErrorHandlers) return undefined;
  const { owner } = failed.options;
  const api = owner instanceof MailApi ? owner : mailApiRequest;
  for (const { status, process } of api.listErrorHandlers()) {
    // The first handler that matches and returns something to wait for ends the search; one that
    // returns nothing passes the failure on to the next.
    const wait = failed.is(status) ? process(failed, api) : undefined;
    if (!wait) continue;
    event.preventDefault();
    return failed instanceof Request ? failed.retry(wait, true) : undefined;
  }
  return undefined;
}

const startHandlingErrors = once(() => request.on('error', retryByHandlers));

/** The mail API's client in the data layer: adds the account's parameters and reads the answers' envelopes. */
export class MailApi implements MailRequestOwner {
  readonly version = '0.12.0';
  readonly statuses = statuses;
  readonly codes = codes;
  readonly request = request;
  readonly Request = MailRequest;
  readonly workflow = request.workflow;
  readonly all = request.all;
  readonly httpClientInstance = request.httpClientInstance;
  readonly setup: Setup<MailApiSettings>;
  readonly mock: MailMock;
  private readonly settings: MailApiSettings;
  private errorHandlers: MailErrorHandler[] = [];

  constructor(settings: Partial<MailApiSettings> = {}) {
    // A member given as undefined still replaces its default, because the spread copies it.
    this.settings = { ...DEFAULT_SETTINGS, ...settings };
    this.setup = createSetup(this.settings);
    const addMock = (first: string | MailMockDefinition, definition?: MailMockDefinition) => {
      this.addMock(isString(first) ? { ...definition, url: first } : first);
    };
    this.mock = Object.assign(addMock, {
      once: (path: string, definition: MailMockDefinition) =>
        this.addMock({ ...definition, url: path, once: true }),
      clear: () => request.mock.clear(),
    });
  }

  static attachBaseErrorHandler(handler: MailErrorHandler): void {
    addHandler(baseErrorHandlers, handler);
  }

  static clearBaseErrorHandlers(): void {
    // Emptied in place, because the array is a constant that listErrorHandlers reads for every
    // instance.
    baseErrorHandlers.length = 0;
  }

  get parseResponse(): MailApiSettings['parseResponse'] {
    return this.settings.parseResponse;
  }

  /** Listens to the requests of all instances. */
  on(types: string, listener: Parameters<typeof request.on>[1]): this {
    request.on(types, listener);
    return this;
  }

  off(types: string, listener?: Parameters<typeof request.off>[1]): this {
    request.off(types, listener);
    return this;
  }

  call(path: string, data?: Record<string, unknown>, options: RequestOptions = {}): MailRequest {
    const asked = (options.type ?? 'POST').toUpperCase();
    // The caller's options can change the data type and the log label. Timeout, method and owner
    // are set after the spread, so their rules hold: a timeout of 0 is kept, and DELETE goes out
    // as POST while emulateHTTP is on.
    return sendAs(MailRequest, this.normalizeUrl(path), this.serialize(this.addParameters(data)), {
      dataType: 'json',
      logger: path,
      ...options,
      timeout: options.timeout ?? this.settings.timeout,
      type: this.settings.emulateHTTP && !PLAIN_METHODS.includes(asked) ? 'POST' : asked,
      owner: this,
    });
  }

  get(path: string, data?: Record<string, unknown>, options?: RequestOptions): MailRequest {
    return this.call(path, data, { ...options, type: 'GET' });
  }

  post(path: string, data?: Record<string, unknown>, options?: RequestOptions): MailRequest {
    return this.call(path, data, { ...options, type: 'POST' });
  }

  batch<T>(callback: () => T): Promise<Awaited<T>> {
    return request.batch(callback, this.normalizeUrl('batch'));
  }

  /**
   * The address and data are taken as given, without normalizing or account parameters, and the
   * request adopts the exchange instead of being sent.
   */
  from(url: string, data: unknown, xhr: ExchangeRecord): MailRequest {
    return new MailRequest(url, data, { owner: this }).adopt(xhr);
  }

  /** A new instance with settings of its own over the defaults. */
  new(settings?: Partial<MailApiSettings>): MailApi {
    return new MailApi(settings);
  }

  /**
   * Just relative paths get a base. An apiBaseUrl goes first and adds no version; with baseUrl,
   * 'users' becomes 'v1/users' under version 1, while 'v2/users' keeps its own.
   */
  normalizeUrl(path: string): string {
    if (/^https?:\/\//i.test(path)) return path;
    if (path.startsWith('/')) return joinSlashes(path);
    const { apiBaseUrl, baseUrl, version } = this.settings;
    if (apiBaseUrl) return joinToBase(apiBaseUrl, path);
    const hasVersion = path.includes(baseUrl) || /^v\d/.test(path);
    return joinToBase(baseUrl, hasVersion ? path : `v${version}/${path}`);
  }

  url(path: string): string {
    return this.normalizeUrl(path);
  }

  /** The address with the account's e-mail for whoever answers it. */
  addXEmail(url: string): string {
    if (url.includes('x-email=')) return url;
    return `${url}${url.includes('?') ? '&' : '?'}x-email=${encodeURIComponent(this.settings.email)}`;
  }

  serialize(data: Record<string, unknown>): unknown {
    return this.settings.dataSerializer ? this.settings.dataSerializer(data) : data;
  }

  /** Asks for a new token, which every later request then carries. */
  async token(): Promise<string> {
    // The call itself carries the current token. If it fails, the error reaches the caller and the
    // old token stays; an answer without a string token empties it.
    const token = (await this.call('tokens')).get('body.token');
    this.settings.token = isString(token) ? token : '';
    return this.settings.token;
  }

  hasToken(): boolean {
    return Boolean(this.settings.token);
  }

  resetToken(): void {
    this.settings.token = '';
  }

  hasSession(): boolean {
    return Boolean(this.settings.session);
  }

  /**
   * After a falsy value addParameters adds no session.
   */
  keepSession(session: unknown): void {
    this.settings.session = session;
  }

  attachErrorHandler(handler: MailErrorHandler): void {
    addHandler(this.errorHandlers, handler);
  }

  clearErrorHandlers(): void {
    this.errorHandlers = [];
  }

  attachBaseErrorHandler(handler: MailErrorHandler): void {
    MailApi.attachBaseErrorHandler(handler);
  }

  clearBaseErrorHandlers(): void {
    MailApi.clearBaseErrorHandlers();
  }

  /** In the order in which they are asked. */
  listErrorHandlers(): MailErrorHandler[] {
    // With own handlers a, b and base handlers c, d the order is d, c, b, a. The spread makes a
    // new array, so reversing leaves the stored ones as they are.
    return [...this.errorHandlers, ...baseErrorHandlers].reverse();
  }

  private addParameters(data: Record<string, unknown> = {}): Record<string, unknown> {
    const { email, access_token, htmlencoded, token, utm, referrer, session } = this.settings;
    // Works on a copy, so the caller's object stays unchanged.
    const complete = { ...data };
    for (const [name, value] of Object.entries({ email, access_token, utm, referrer })) {
      // Here the call's own value wins unless it is falsy: an empty email is replaced by the
      // account's.
      if (value && !complete[name]) complete[name] = value;
    }
    if (htmlencoded !== null) complete.htmlencoded = htmlencoded;
    // Token and session work the other way round: when set, they replace what the call brought.
    if (token) complete.token = token;
    if (session) complete.session = session;
    return complete;
  }

  private addMock({ url = '', body = '', status = 200, ...definition }: MailMockDefinition): void {
    const { email = '', htmlencoded = '', last_modified = '', rev, responseText, ...rest } = definition;
    // A responseText replaces the whole envelope, so body and status are then ignored.
    const answer = responseText ?? { body, status, email, htmlencoded, last_modified };
    request.mock({
      responseTime: MOCK_RESPONSE_TIME_MS,
      ...rest,
      url: this.normalizeUrl(url),
      status: 200,
      contentType: 'application/json',
      responseText: JSON.stringify(isPlainObject(answer) && rev !== undefined ? { ...answer, rev } : answer),
    });
  }
}

/** What the models of the data layer send with. */
export const mailApiRequest = new MailApi();
