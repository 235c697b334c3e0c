import type { EventRecord } from '../events/event-record';
import type { EventUri } from '../events/event-uri';
import type { EventPatch } from '../patches/apply-patches';
import type { EventTransaction } from './event-transaction';

/**
 * For what concerns the user alone, such as reminders and colours: changes the whole chain when the uri names a
 * series. An occurrence without a record of its own shares the series', so that one is changed.
 */
export async function patchAllChainOrSingleMatch(
  events: EventTransaction,
  uri: EventUri,
  patches: readonly EventPatch[],
): Promise<EventRecord> {
  const event = await events.getEventWithFallbackUnsafe(uri);
  const isWholeSeries = event.recurrenceKind === 'master' && !uri.recurrenceID;
  const targets = isWholeSeries ? await events.findChain(uri) : [event];
  const changed = targets.map((target) => events.change(target, patches));
  return changed.find(({ oid }) => oid === event.oid) ?? event;
}
