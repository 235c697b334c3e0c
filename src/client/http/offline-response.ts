import { hasKey } from '@/foundation/guards';

/** On answers that the offline layer made itself. */
export const OFFLINE_REQUEST_ID_HEADER = 'x-offline-request-id';

/** Such an answer is no sign of a working network. */
export function isOfflineResponse({ headers }: { headers?: unknown }): boolean {
  return hasKey(headers, OFFLINE_REQUEST_ID_HEADER) && Boolean(headers[OFFLINE_REQUEST_ID_HEADER]);
}
