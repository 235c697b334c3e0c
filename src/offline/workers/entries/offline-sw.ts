// The service worker: lets the page start without a server. The calendar's data is the page's own affair.
import { getMember, isArray, isString } from '@/foundation/guards';
import { isWorkerMessage, makeErrorReply, SW_BOX_MESSAGES, type WorkerMessage } from '@/storage/workers';
import { TabToWorkerMessageType } from '../message-types';
import { PageCache } from './page-cache';

interface ExtendableEvent {
  waitUntil(work: Promise<unknown>): void;
}

interface ServiceWorkerEvents {
  activate: ExtendableEvent;
  message: ExtendableEvent & MessageEvent<unknown>;
  fetch: { request: Request; respondWith(response: Promise<Response>): void };
}

declare const self: {
  addEventListener<K extends keyof ServiceWorkerEvents>(
    type: K,
    listener: (event: ServiceWorkerEvents[K]) => void,
  ): void;
  clients: { claim(): Promise<void>; matchAll(options: ClientQueryOptions): Promise<readonly unknown[]> };
  registration: ServiceWorkerRegistration;
};

/** The build's files, each with its digest; the build writes them before this script. */
declare const $BUILD_FILES: readonly string[];

const cache = new PageCache($BUILD_FILES);

function readTexts(value: unknown, member: string): string[] {
  const list = getMember(value, member);
  return isArray(list) ? list.filter(isString) : [];
}

/** Those of the last worker too, while this one still waits for their end. */
async function areOthersOpen(): Promise<boolean> {
  return (await self.clients.matchAll({ includeUncontrolled: true })).length > 1;
}

async function handle({ type, payload }: WorkerMessage): Promise<unknown> {
  switch (type) {
    case TabToWorkerMessageType.SAVE_PAGE_CACHE:
      return cache.savePage(readTexts(payload, 'urls'));
    case SW_BOX_MESSAGES.URLS_TO_CACHE:
      return cache.saveFiles(readTexts(payload, 'urlsToCache'), await areOthersOpen());
    case SW_BOX_MESSAGES.CLEAR_CACHE:
      return cache.clear(readTexts(payload, 'cacheNames'));
    case SW_BOX_MESSAGES.TERMINATE:
      await cache.clear();
      return self.registration.unregister();
    case SW_BOX_MESSAGES.SET_GLOBAL_CONFIG:
    case SW_BOX_MESSAGES.REQUEST_GLOBAL_CONFIG: {
      const config = type === SW_BOX_MESSAGES.SET_GLOBAL_CONFIG ? getMember(payload, 'config') : payload;
      cache.blacklist = readTexts(getMember(config, 'routing'), 'ANY_CONTENT_DOMAINS_BLACKLIST');
      return true;
    }
    case SW_BOX_MESSAGES.TAB_CAN_TALK:
    case SW_BOX_MESSAGES.WORKER_CAN_TALK_CHECK:
      return true;
    default:
      // No backend runs here. By this name the page knows at once to do the work itself.
      return Promise.reject({ name: 'WorkerUnavailableError' });
  }
}

/*
 * After a release the new worker waits until the last page has gone. Were it to take over at once, a page that opens
 * while the old one is being ended could get no answer from either, and stay blank for minutes.
 */
self.addEventListener('activate', (event) => {
  const isResetForced = new URLSearchParams(location.search).has('force');
  event.waitUntil((isResetForced ? cache.clear() : Promise.resolve()).then(() => self.clients.claim()));
});

self.addEventListener('message', (event) => {
  const { data, ports, source } = event;
  if (!isWorkerMessage(data)) return;
  const { type, reqId } = data;
  if (type === SW_BOX_MESSAGES.TAB_CAN_TALK) {
    source?.postMessage({ type: SW_BOX_MESSAGES.REQUEST_GLOBAL_CONFIG, reqId });
  }
  event.waitUntil(
    handle(data).then(
      (payload) => ports[0]?.postMessage({ type, reqId, payload }),
      (error: unknown) => ports[0]?.postMessage(makeErrorReply(error, reqId)),
    ),
  );
});

self.addEventListener('fetch', (event) => {
  const response = cache.respond(event.request);
  if (response) event.respondWith(response);
});
