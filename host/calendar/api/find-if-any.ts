import {
  CalendarNotFoundError,
  EventNotFoundError,
  type EventUri,
  type EventWithCalendar,
} from '@/offline/backend';
import type { Account } from '../world/account';

/** Nothing for an event that is gone, or whose calendar is. */
export async function findIfAny({ backend }: Account, uri: EventUri): Promise<EventWithCalendar | undefined> {
  try {
    return await backend.eventService.findEvent({ uri });
  } catch (error) {
    if (error instanceof EventNotFoundError || error instanceof CalendarNotFoundError) return undefined;
    throw error;
  }
}
