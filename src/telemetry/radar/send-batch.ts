import { isFunction } from '@/foundation/guards';
import { print } from './print';
import type { QueueConfig } from './radar-config';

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

function sendByBeaconOrXhr(url: string, body: string, config: QueueConfig, isPageClosing: boolean): void {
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
  stalvoXHRInterceptor?.({ request, argsOpen: ['POST', url, true], argsSend: [body] });
  request.send(body);
}

/** Posts one batch. Nobody waits for the answer, and a lost batch is not sent again. */
export function sendBatch(url: string, body: string, config: QueueConfig, isPageClosing: boolean): void {
  try {
    if (typeof XMLHttpRequest === 'undefined') sendByFetch(url, body, config);
    else sendByBeaconOrXhr(url, body, config, isPageClosing);
  } catch (error) {
    print('error', 'vexor.send failed:', error);
  }
}
