import { OFFLINE_REQUEST_ID_HEADER } from '@/client/http/offline-response';
import { hasKey, isPlainObject, isString } from '@/foundation/guards';

/** A request with this header goes to the network, also offline; the header itself does not. */
export const OFFLINE_PASSTHROUGH_HEADER = 'Calendar-Offline-Passthrough';

interface RequestInformation<R> {
  reqId: string;
  request: R;
}

/** The path of a request, or of the request that a response belongs to, for logs. */
export function getRequestPath(requestOrResponse: unknown): string {
  const request = hasKey(requestOrResponse, 'config') ? requestOrResponse.config : requestOrResponse;
  const url = isPlainObject(request) && isString(request.url) ? request.url : '';
  const path = url.replace(/^https?:\/\/[^/?&#]*/, '').replace(/[?&#].*$/s, '');
  return path || 'no url';
}

/** An answer of the HTTP client that no server gave. */
export function makeOfflineResponse<R, D>(data: D, { reqId, request }: RequestInformation<R>) {
  return {
    config: request,
    data,
    headers: { [OFFLINE_REQUEST_ID_HEADER]: reqId },
    status: 200,
    statusText: 'OK',
  };
}

/** The same in the envelope of the mail API. */
export function makeOfflineBodyResponse<R, D>(data: D, information: RequestInformation<R>) {
  return makeOfflineResponse({ body: data }, information);
}
