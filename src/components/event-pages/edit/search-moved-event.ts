import type { EventURI } from '@/client/graphql/documents';
import type { EventClient } from '@/client/models';
import { withTimeout } from '@/foundation/async';
import type { KnownBefore } from '@/offline/moved-events';
import { findRenamed } from './saving/own-saves';

/** Without a network a question may wait for ever. */
const LONGEST_SEARCH_MS = 10_000;

/**
 * Gives what an event is called by now that others have moved, or a save here to a series of its own. Nothing when it is
 * nowhere; rejects when nobody can tell.
 */
export async function searchMovedEvent(
  client: EventClient,
  uri: EventURI,
  known?: KnownBefore,
): Promise<EventURI | undefined> {
  const moved = findRenamed(uri);
  if (moved) return moved;
  return withTimeout(async () => {
    const { findMovedEvent } = await import('@/offline/moved-events');
    return findMovedEvent(client, uri, known);
  }, LONGEST_SEARCH_MS);
}
