import { bookingQueries, type CalendarEntry } from '@/booking';
import { noteSentConfrooms, setConfroomsWithInitial } from '../store/confrooms-actions';

/** For a save: ids of the rooms that the event has by now; nothing when no planner shows it any more. */
export async function takeBookedRooms(entry: CalendarEntry | undefined): Promise<string[] | undefined> {
  try {
    const rooms = await bookingQueries.fetchRooms(entry);
    // The planner would tell the form in its own time, which may be too late for a save. Who has left that form may have
    // another event open by now, whose rooms these are not.
    if (rooms && bookingQueries.isShown(entry))
      await setConfroomsWithInitial(rooms.length > 0 ? rooms : undefined);
    return rooms?.map(({ id }) => String(id));
  } finally {
    if (bookingQueries.isShown(entry)) await noteSentConfrooms();
  }
}
