import type { CalendarEntry } from '@/booking';
import { CONFROOMS_USING_CALENDAR_FORM } from '@/config/constants';

/** After a save that has changed the rooms, the next planner must ask for them anew. */
export async function forgetBookings(entry: CalendarEntry | undefined): Promise<void> {
  if (!CONFROOMS_USING_CALENDAR_FORM || !entry) return;
  const { bookingQueries } = await import('./confrooms-booking-planner');
  bookingQueries.removeBookingsQuery(entry);
}
