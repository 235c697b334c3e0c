import { isServerAway } from '@/client/http';
import { networkStatus } from '@/client/network';
import {
  type EventEdit,
  type OpenEvent,
  type SaveChoice,
  type SaveRoads,
  saveChanges,
} from '@/components/form-model';
import { OAUTH_MAX_REFRESH, OAUTH_REFRESH_DELAY, OAUTH_REFRESH_MAX_DELAY } from '@/config/constants';
import { withRetry } from '@/foundation/async';

/**
 * As patient as any other request. But it is not the same request that goes out after a gap: each attempt first looks what
 * others have written since the one before.
 */
export function savePatiently(
  openEvent: OpenEvent,
  choice: SaveChoice,
  roads: SaveRoads,
): Promise<EventEdit> {
  const begunAt = Date.now();
  const save = withRetry(() => saveChanges(openEvent, choice, roads), {
    maxRetries: OAUTH_MAX_REFRESH,
    baseWait: OAUTH_REFRESH_DELAY,
    maxWait: OAUTH_REFRESH_MAX_DELAY,
    isRetryable: (failure) =>
      // What only asks has been patient by itself.
      Boolean(openEvent.unanswered) &&
      isServerAway(failure) &&
      networkStatus.isRealOnline() &&
      Date.now() - begunAt < OAUTH_REFRESH_MAX_DELAY,
    formatError: ({ cause }) => {
      throw cause;
    },
  });
  return save(undefined);
}
