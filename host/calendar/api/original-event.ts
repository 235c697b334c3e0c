import { Access, type EventRecord, type EventUriInput, isSharedCalendarEvent } from '@/offline/backend';
import { findRecords } from '../delivery/event-chain';
import type { Account } from '../world/account';
import type { ApiCall } from './api-call';
import { refuse } from './server-errors';

/** An event where its organizer keeps it. */
export interface OriginalEvent {
  organizer: Account;
  record: EventRecord;
}

/** Guests have a copy of an event, which follows the original. Nothing when the user's own event is the original. */
export async function findOriginal(
  { world, account }: ApiCall,
  { uid, calendar }: EventUriInput,
): Promise<OriginalEvent | undefined> {
  const copy = (await findRecords(account, uid)).find(({ calendarID }) => calendarID === calendar);
  if (!copy || copy.isOrganizer || isSharedCalendarEvent(copy)) return undefined;
  const organizer = await world.findAccount(copy.organizer.email);
  if (!organizer || organizer === account) return undefined;
  const record = (await findRecords(organizer, uid)).find(
    (event) => event.isOrganizer && !isSharedCalendarEvent(event),
  );
  return record && { organizer, record };
}

/** A guest cannot change the event, nor can those who see it in a calendar that is shared with them for reading. */
export async function checkIsOriginal(call: ApiCall, uri: EventUriInput): Promise<void> {
  const records = await findRecords(call.account, uri.uid);
  const isOnlyShown = records.some(
    (event) =>
      event.calendarID === uri.calendar && isSharedCalendarEvent(event) && event.access !== Access.FULL,
  );
  if (isOnlyShown || (await findOriginal(call, uri))) {
    throw refuse('forbidden due to no_edit_access_to_event', 'forbidden');
  }
}
