import { QueryClient } from '@tanstack/react-query';
import type { CalendarEntry } from './records';

const MAX_RETRIES = 2;
const RETRY_STEP_MS = 500;

/** One cache for every planner of the page. */
export const bookingQueryClient = new QueryClient({
  defaultOptions: {
    queries: {
      networkMode: 'always',
      refetchOnReconnect: true,
      refetchOnWindowFocus: false,
      retry: (failureCount) => navigator.onLine && failureCount < MAX_RETRIES,
      retryDelay: (failureCount) => RETRY_STEP_MS * (failureCount + 1),
    },
  },
});

export function getBookingsKey(entry: CalendarEntry | undefined) {
  return ['bookings', entry?.calendarUid, entry?.eventUid, entry?.ownerEmail, entry?.recurrenceId];
}

export const bookingQueries = Object.freeze({
  /** For after a save that has changed the event's rooms. */
  removeBookingsQuery(entry?: CalendarEntry): void {
    bookingQueryClient.removeQueries({ queryKey: getBookingsKey(entry) });
  },
});
