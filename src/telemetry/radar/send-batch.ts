import { isFunction } from '@/foundation/guards';
import { print } from './print';
import type { QueueConfig } from './radar-config';

/** Their host is the calendar's as well: a silent service must not keep the browser's few connections to it. */
const longestWaitMs = 10_000;

function canSendBeacons(): boolean {
  return typeof navigator !== 'undefined' && isFunction(navigator.sendBeacon);
}

function sendByFetch(url: string, body: string, config: QueueConfig): void {
  const { stalvoPatchedFetch = fetch, withoutCredentials } = config;
  stalvoPatchedFetch(url, {
    method: 'POST',
    body,
    credentials: withoutCredentials ? 'omit' : 'include',
  }).catch((error: unknown) => print('error', 'Vexor send failed:', error));
}

async function sendByBeaconOrXhr(
  url: string,
  body: string,
  config: QueueConfig,
  isPageClosing: boolean,
): Promise<void> {
  const { beforeSend, stalvoXHRInterceptor, withoutCredentials } = config;
  const request = new XMLHttpRequest();
  // Before the hook is asked: it may keep the request for later, with this flag.
  request.withCredentials = !withoutCredentials;
  if (
    isFunction(beforeSend) &&
    beforeSend(request, {
      url,
      data: body,
      type: 'POST',
      async: true,
      ...(isPageClosing && { isPageClosing }),
    }) === false
  ) {
    request.abort();
    return;
  }
  // The browser refuses beacons when too much is on its way already.
  if (isPageClosing && canSendBeacons() && navigator.sendBeacon(url, body)) return;
  request.open('POST', url, true);
  request.timeout = longestWaitMs;
  stalvoXHRInterceptor?.({ request, argsOpen: ['POST', url, true], argsSend: [body] });
  request.send(body);
  await new Promise((resolve) => request.addEventListener('loadend', resolve, { once: true }));
}

/** Posts one batch, and is done when its connection is free again. A lost batch is not sent again. */
export async function sendBatch(
  url: string,
  body: string,
  config: QueueConfig,
  isPageClosing: boolean,
): Promise<void> {
  try {
    if (typeof XMLHttpRequest === 'undefined') sendByFetch(url, body, config);
    else await sendByBeaconOrXhr(url, body, config, isPageClosing);
  } catch (error) {
    print('error', 'vexor.send failed:', error);
  }
}
