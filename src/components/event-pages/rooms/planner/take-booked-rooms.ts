import { bookingQueries, type CalendarEntry } from '@/booking';
import { withTimeout } from '@/foundation/async';
import { noteSentConfrooms, setConfroomsWithInitial } from '../store/confrooms-actions';

/** The planner asks for the rooms again and again, and shows them. */
const LONGEST_QUESTION_MS = 10_000;

/** For a save: ids of the rooms that the event has by now; nothing when no planner shows it any more. */
export async function takeBookedRooms(entry: CalendarEntry | undefined): Promise<string[] | undefined> {
  try {
    const rooms = await withTimeout(bookingQueries.fetchRooms(entry), LONGEST_QUESTION_MS);
    // The planner would tell the form in its own time, which may be too late for a save. Who has left that form may have
    // another event open by now, whose rooms these are not.
    if (rooms && bookingQueries.isShown(entry))
      await setConfroomsWithInitial(rooms.length > 0 ? rooms : undefined);
    return rooms?.map(({ id }) => String(id));
  } finally {
    // Not later than the save itself: by then the person may have chosen others.
    if (bookingQueries.isShown(entry)) await noteSentConfrooms();
  }
}
