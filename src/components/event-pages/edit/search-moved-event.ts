import type { EventURI } from '@/client/graphql/documents';
import type { EventClient } from '@/client/models';
import { withTimeout } from '@/foundation/async';

/** Without a network a question may wait for ever. */
const LONGEST_SEARCH_MS = 10_000;

/** Gives nothing when the event is nowhere, and rejects when nobody can tell. */
export function searchMovedEvent(client: EventClient, uri: EventURI): Promise<EventURI | undefined> {
  return withTimeout(async () => {
    const { findMovedEvent } = await import('./find-moved-event');
    return findMovedEvent(client, uri);
  }, LONGEST_SEARCH_MS);
}
