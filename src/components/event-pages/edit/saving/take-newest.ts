import { pick } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import type { CalendarEntry } from '@/booking';
import { type EventClient, fetchNewestEvent, toDisplayDates } from '@/client/models';
import { type EventFormState, eventToFormState, type OpenEvent } from '@/components/form-model';
import { withTimeout } from '@/foundation/async';
import { AppLogger } from '@/telemetry/logger';

type Newer = Partial<EventFormState>;

const PATIENCE_MS = 10_000;

const EVENT_FIELDS = ['attaches', 'reminders', 'description'] as const;

async function fetchRooms(entry: CalendarEntry | undefined): Promise<Newer> {
  const { takeBookedRooms } = await import('../../rooms/planner/take-booked-rooms');
  const confrooms = await takeBookedRooms(entry);
  return confrooms ? { confrooms } : {};
}

/**
 * The lists of an event and its description are saved whole: without what somebody else has put there since the form
 * opened, a save would take it away.
 */
export async function takeNewest(
  client: EventClient,
  openEvent: OpenEvent,
  roomsEntry: CalendarEntry | undefined,
): Promise<void> {
  const edit = openEvent.getEdit();
  // One that is sent again may have waited for hours.
  const edits = [edit, openEvent.unanswered ?? edit];
  const isChanged = (field: keyof EventFormState) =>
    edits.some(({ seen, shown }) => !isEqual(seen[field], shown[field]));
  const fields = EVENT_FIELDS.filter(isChanged);

  async function fetchFields(): Promise<Newer> {
    const { uid, calendar, recurrenceID, updatedAt = '' } = edit.seen;
    const event = await fetchNewestEvent(client, { uid, calendar: calendar.uid, recurrenceID });
    // Without a network the device's own copy answers, and may be older than what the form has seen.
    if (!event || Date.parse(event.updatedAt) < Date.parse(updatedAt)) return {};
    return pick(eventToFormState(toDisplayDates(event)), [...fields, 'updatedAt']);
  }

  const questions = [
    ...(fields.length > 0 ? [fetchFields()] : []),
    ...(isChanged('confrooms') ? [fetchRooms(roomsEntry)] : []),
  ].map((question) =>
    withTimeout(question, PATIENCE_MS).catch((error: unknown): Newer => {
      // The save itself will tell of a network that is gone.
      AppLogger.get().warn('[takeNewest] saving over what is known', { error });
      return {};
    }),
  );
  const newer: Newer = Object.assign({}, ...(await Promise.all(questions)));
  openEvent.receive((state) => ({ ...state, ...newer }));
}
