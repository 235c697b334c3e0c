import type { UpdateEventRecurrenceInput } from '../api/event-inputs';
import type { EventRecord } from '../events/event-record';
import type { EventUri } from '../events/event-uri';
import { recurrenceInputPatch } from '../patches/recurrence-patches';
import { resetResponsesPatch } from '../patches/reset-responses-patch';
import { changeWithCopy } from './change-with-copy';
import type { EventTransaction } from './event-transaction';

/** Gives the event another rule, or makes a series a single event. Exceptions from the old rule are gone. */
export function updateEventRecurrence(
  events: EventTransaction,
  uri: EventUri,
  input: UpdateEventRecurrenceInput,
): Promise<EventRecord> {
  return changeWithCopy(events, uri, async (target) => {
    const master = await events.getEventRecurrenceMasterUnsafe(target);
    const chain = await events.findChain(target);
    await events.remove(chain.filter(({ oid }) => oid !== master.oid));
    const patches = [recurrenceInputPatch(input), resetResponsesPatch];
    const [changed = master] = await events.patchWithValidate([master], patches);
    return changed;
  });
}
