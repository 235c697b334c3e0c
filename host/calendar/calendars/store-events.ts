/*
 * Turns imported events into records and writes them with a single put inside one edit. Each event
 * yields a master record, followed by one record for each time of the series that differs.
 */
import { type EventInput, type EventRecord, withEventKeys } from '@/offline/backend';
import type { Account } from '../world/account';
import { createMaster } from '../world/create-master';

/** An event from a calendar that somebody else keeps. */
export interface ImportedEvent {
  input: EventInput;
  exdates: string[];
  exceptions: { recurrenceID: string; input: EventInput }[];
}

function toExceptions(master: EventRecord, exceptions: ImportedEvent['exceptions']): EventRecord[] {
  // Whatever is not named here, such as the calendar, comes from the master. The keys are worked
  // out last, over the fields already replaced. The default covers a missing description and the
  // fallback one that is null.
  return exceptions.map(({ recurrenceID, input: { title, description = '', from, to, location } }) =>
    withEventKeys({ ...master, title, description: description ?? '', from, to, location, recurrenceID }),
  );
}

/** Puts many events into a calendar at once. */
export async function storeEvents(
  { backend }: Account,
  calendarUid: string,
  events: readonly ImportedEvent[],
): Promise<void> {
  const calendar = await backend.eventToCalendarService.getCalendarUnsafe(calendarUid);
  const user = await backend.userService.getUserUnsafe();
  await backend.eventService.edit(async (transaction) => {
    const { moment } = transaction;
    const records = events.flatMap(({ input, exdates, exceptions }) => {
      const master = createMaster({ input, exdates, calendar, user, moment });
      return [master, ...toExceptions(master, exceptions)];
    });
    await transaction.put(records);
  });
}
