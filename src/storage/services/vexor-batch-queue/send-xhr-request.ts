/*
 * Sends one stored request through XMLHttpRequest and turns its end into a promise.
 */
import type { StoredRequest } from './vexor-batch-queue-store';

/** Any answer counts as delivery, whatever its status. */
export function sendXhrRequest({ url, method, body, withCredentials }: StoredRequest): Promise<void> {
  return new Promise((resolve, reject) => {
    const request = new XMLHttpRequest();
    request.open(method, url, true);
    request.withCredentials = withCredentials;
    // `loadend` follows success and failure alike; status 0 means that no answer came.
    request.onloadend = () => (request.status > 0 ? resolve() : reject(new Error('XHR failed')));
    request.send(body);
  });
}
