import { QueryClient } from '@tanstack/react-query';
import axios from 'axios';
import type { CalendarEntry } from './records';

const MAX_RETRIES = 2;
const RETRY_STEP_MS = 500;
const MAX_RETRY_DELAY_MS = 5000;

const canRetry = (failureCount: number) => navigator.onLine && failureCount < MAX_RETRIES;

/** For as long as the service has said nothing, or only that the token of before the tunnel has ended. */
export const retryUntilAnswered = (failureCount: number, error: Error) =>
  (axios.isAxiosError(error) && (!error.response || error.status === 401)) || canRetry(failureCount);

/** One cache for every planner of the page. */
export const bookingQueryClient = new QueryClient({
  defaultOptions: {
    queries: {
      networkMode: 'always',
      refetchOnReconnect: true,
      refetchOnWindowFocus: false,
      retry: canRetry,
      retryDelay: (failureCount) => Math.min(RETRY_STEP_MS * (failureCount + 1), MAX_RETRY_DELAY_MS),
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
