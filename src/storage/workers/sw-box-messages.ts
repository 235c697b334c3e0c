/*
 * Adapts the registered service worker to the port that the general sender and listener expect,
 * and builds the named messages on top. A message passes from its function through a new sender to
 * a port made for that one send, and on to messageSW of the wrapper. Requests from the worker come
 * in through a listener, whose reply goes out as another message. Where the caller names no
 * worker, the one from getActiveWorker is used.
 */
import { type ActiveWorker, getActiveWorker } from '@/config';
import { noop, resolveValue } from '@/foundation/functions';
import { randomId } from '@/foundation/ids';
import type { MessageListener, RequestPort, WorkerOption } from './request-port';
import { type SenderOptions, type SendToWorker, sendToWorker } from './send-to-worker';
import { createWorkerListener, type ListenToWorker } from './worker-listener';
import { type OutgoingMessage, SW_BOX_MESSAGES } from './worker-message';

export type SwOption = WorkerOption<ActiveWorker>;

async function toSwBoxPort(option: SwOption): Promise<RequestPort> {
  const wrapper = await resolveValue(option);
  // Removal needs the very function that was added, so each listener is kept with its wrapped
  // form. The pairs belong to this port: a listener must be removed through the port that added
  // it.
  const listeners = new WeakMap<MessageListener, EventListener>();
  return {
    postMessage: (message) => wrapper.messageSW(message),
    // The service worker tells it from a request by its type and id.
    postReply: (message) => void wrapper.messageSW(message).catch(noop),
    addEventListener(type, listener) {
      // An event that carries no message becomes an empty object, in which the listener finds no
      // data.
      const forward: EventListener = (event) => listener(event instanceof MessageEvent ? event : {});
      listeners.set(listener, forward);
      wrapper.addEventListener(type, forward);
    },
    removeEventListener: (type, listener) =>
      wrapper.removeEventListener(type, listeners.get(listener) ?? null),
  };
}

export function createSwBoxSender({
  worker: ownWorker = getActiveWorker,
  ...defaults
}: SenderOptions<SwOption> = {}): SendToWorker<SwOption> {
  const send = sendToWorker(defaults);
  // An undefined worker takes the default too, which swBoxTabCanTalk relies on when it passes on
  // its optional argument. The getter puts off finding the worker until the sender's timer runs.
  return (message, { worker = ownWorker, ...options } = {}) =>
    send(message, { ...options, worker: () => toSwBoxPort(worker) });
}

export function createSwBoxListener(): ListenToWorker<SwOption> {
  const listen = createWorkerListener();
  return (type, handler, { worker = getActiveWorker } = {}) =>
    listen(type, handler, { worker: () => toSwBoxPort(worker) });
}

function send(message: OutgoingMessage, options?: SenderOptions<SwOption>): Promise<unknown> {
  return createSwBoxSender()(message, options);
}

/** Takes as long as the files take to load. */
export function swBoxCacheUrls(urlsToCache: readonly string[]): Promise<unknown> {
  return send({ type: SW_BOX_MESSAGES.URLS_TO_CACHE, payload: { urlsToCache } }, { maxWait: 'no' });
}

export function swBoxClearCache(cacheNames: readonly string[]): Promise<unknown> {
  return send({ type: SW_BOX_MESSAGES.CLEAR_CACHE, payload: { cacheNames } });
}

export function swBoxTabCanTalk(worker?: SwOption): Promise<unknown> {
  return send(
    { type: SW_BOX_MESSAGES.TAB_CAN_TALK, payload: { ready: true, tabId: randomId() } },
    { worker },
  );
}

export function swBoxWorkerCanTalkCheck(options?: SenderOptions<SwOption>): Promise<unknown> {
  return send({ type: SW_BOX_MESSAGES.WORKER_CAN_TALK_CHECK, payload: {} }, options);
}

export function swBoxTerminate(): Promise<unknown> {
  return send({ type: SW_BOX_MESSAGES.TERMINATE, payload: {} });
}

export function sendGlobalConfig(config: object, worker: SwOption): Promise<unknown> {
  return send({ type: SW_BOX_MESSAGES.SET_GLOBAL_CONFIG, payload: { config } }, { worker });
}

/**
 * Settles when the listener is in place, not when a request has come. With no config the worker is
 * still answered, with an undefined payload.
 */
export async function answerGlobalConfigRequests(
  config: object | undefined,
  worker: SwOption,
): Promise<void> {
  const listen = createSwBoxListener();
  await listen(SW_BOX_MESSAGES.REQUEST_GLOBAL_CONFIG, (_message, { reply }) => reply(config), { worker });
}
