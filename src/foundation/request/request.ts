import { batch } from './batch';
import { type CustomTransport, httpClientInstance, testAnswers } from './http-client';
import { activeTransports, requestEvents, requestQueue, revisions, setup } from './request-context';
import { Request } from './request-object';
import type { RequestOptions } from './request-record';
import type { TestAnswerDefinition } from './test-answers';
import type { ExchangeRecord } from './transport';

export type RequestClass<R extends Request = Request> = new (
  url: string,
  data: unknown,
  options: RequestOptions,
) => R;

export interface RequestCallOptions extends RequestOptions {
  /** The kind of request to make. */
  Request?: RequestClass;
}

interface RequestMock {
  (definition: TestAnswerDefinition): void;
  /** Answers one request only. */
  once: (definition: TestAnswerDefinition) => void;
  clear: () => void;
  /** Forgets the requests that wait in the queue. */
  queueClear: () => void;
}

const readsInFlight = new Map<string, Request>();

/**
 * Who asks for the same thing while it is on its way gets the same request. An abort ends it for everybody: only those
 * who give the same signal, or none, can share.
 */
function read<R extends Request>(
  Made: RequestClass<R>,
  url: string,
  data: unknown,
  options: RequestOptions,
): R {
  const key = [url, JSON.stringify(data), JSON.stringify(options.headers)].join('|');
  const known = readsInFlight.get(key);
  if (known instanceof Made && !known.aborted && known.options.signal === options.signal) return known;
  const made = new Made(url, data, options).start();
  readsInFlight.set(key, made);
  const forget = () => {
    if (readsInFlight.get(key) === made) readsInFlight.delete(key);
  };
  made.then(forget, forget);
  return made;
}

/** Sends a request of the given kind. */
export function sendAs<R extends Request>(
  Made: RequestClass<R>,
  url: string,
  data: unknown,
  { type = 'POST', ...options }: RequestOptions,
): R {
  const complete = { headers: {}, ...options, type: type.toUpperCase() };
  return complete.type === 'GET' ? read(Made, url, data, complete) : new Made(url, data, complete).start();
}

function send(
  url: string,
  data?: unknown,
  { Request: Made = Request, ...options }: RequestCallOptions = {},
): Request {
  return sendAs(Made, url, data, options);
}

const mock: RequestMock = Object.assign((definition: TestAnswerDefinition) => testAnswers.add(definition), {
  once: (definition: TestAnswerDefinition) => testAnswers.add({ ...definition, once: true }),
  clear: () => testAnswers.clear(),
  queueClear: () => requestQueue.clear(),
});

function get(url: string, data?: unknown, options?: RequestCallOptions): Request {
  return send(url, data, { ...options, type: 'GET' });
}

function post(url: string, data?: unknown, options?: RequestCallOptions): Request {
  return send(url, data, { ...options, type: 'POST' });
}

/** A request made from an exchange that has already taken place. */
function from(url: string, data: unknown, xhr: ExchangeRecord): Request {
  return new Request(url, data, {}).adopt(xhr);
}

/** A call that travels by a transport of its own. */
function workflow(
  { url, data, ...options }: RequestCallOptions & { url: string; data?: unknown },
  transport: CustomTransport,
): Request {
  return send(url, data, { ...options, transport });
}

const members = {
  call: (url: string, data?: unknown, options?: RequestCallOptions) => send(url, data, options),
  get,
  post,
  from,
  workflow,
  setup,
  batch,
  mock,
  all: <T>(list: readonly (T | PromiseLike<T>)[]) => Promise.all(list),
  on: requestEvents.on.bind(requestEvents),
  off: requestEvents.off.bind(requestEvents),
  one: requestEvents.one.bind(requestEvents),
  Request,
  /** Sends every request: interceptors installed on it act on all of them. */
  httpClientInstance,
  active: activeTransports,
  version: '0.9.1',
  // Read afresh at each look, by the properties below.
  ...revisions,
  /** Whether requests wait in the queue. */
  _isQueue: false,
};

/** The data layer's request library: call it, or one of its members, to send a request. */
export const request = Object.defineProperties(Object.assign(send, members), {
  maxRev: { get: () => revisions.maxRev },
  lastRev: { get: () => revisions.lastRev },
  _isQueue: { get: () => requestQueue.hasItems },
});
