import { focusManager, type Query, QueryCache, QueryClient } from '@tanstack/react-query';
import axios from 'axios';
import type { Booking, CalendarEntry, Confroom } from './records';

export const MAX_RETRIES = 2;
const RETRY_STEP_MS = 500;
const MAX_RETRY_DELAY_MS = 5000;
const ASK_AGAIN_MS = 10_000;

const canRetry = (failureCount: number) => navigator.onLine && failureCount < MAX_RETRIES;

/** For as long as the service has said nothing, or only that the token of before the tunnel has ended. */
export const retryUntilAnswered = (failureCount: number, error: Error) =>
  (axios.isAxiosError(error) && (!error.response || error.status === 401)) || canRetry(failureCount);

/** The event is on its way to the server, and will be known any moment. */
export class UnknownYetError extends Error {}

export const retryUntilKnown = (failureCount: number, error: Error) =>
  error instanceof UnknownYetError || canRetry(failureCount);

/** For what is asked only once, and has to come back by itself after an outage. */
export const ASKED_ONCE = { meta: { isAskedOnce: true } };

function askAgainLater(failed: Query<unknown, unknown>): void {
  const { errorUpdateCount } = failed.state;
  const isKept = () => queryCache.get(failed.queryHash) === failed;
  const ask = async () => {
    const isWanted = isKept() && failed.state.status === 'error';
    // A later failure has a timer of its own.
    if (!isWanted || failed.state.errorUpdateCount !== errorUpdateCount) return;
    if (!focusManager.isFocused()) return askAgainLater(failed);
    const { queryKey, options } = failed;
    try {
      // Under a key of its own: the failed query itself would show as loading each time.
      const answer = await bookingQueryClient.fetchQuery({
        queryKey: ['again', ...queryKey],
        queryFn: options.queryFn,
        retry: false,
        gcTime: 0,
      });
      // The event's form may be closed by now; the next one must not begin with what was booked before.
      if (isKept()) bookingQueryClient.setQueryData(queryKey, answer);
    } catch {
      askAgainLater(failed);
    }
  };
  setTimeout(() => void ask(), ASK_AGAIN_MS);
}

const queryCache = new QueryCache({
  onError: (_error, query) => query.meta?.isAskedOnce && askAgainLater(query),
});

/** One cache for every planner of the page. */
export const bookingQueryClient = new QueryClient({
  queryCache,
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

// Also while no planner is open: what waits until the page is seen again would never go on.
bookingQueryClient.mount();

export const OVERLAPS_KEY = 'overlapsbatch';

export function getBookingsKey(entry: CalendarEntry | undefined) {
  return ['bookings', entry?.calendarUid, entry?.eventUid, entry?.ownerEmail, entry?.recurrenceId];
}

export const bookingQueries = Object.freeze({
  /** For after a save that has changed the event's rooms. Who shows them, in a form that was opened meanwhile, asks anew. */
  removeBookingsQuery(entry?: CalendarEntry): void {
    const queryKey = getBookingsKey(entry);
    bookingQueryClient.removeQueries({ queryKey, type: 'inactive' });
    void bookingQueryClient.resetQueries({ queryKey });
  },
  /** The rooms that an event has by now; nothing when no planner shows it any more. */
  async fetchRooms(entry?: CalendarEntry): Promise<Confroom[] | undefined> {
    const queryKey = getBookingsKey(entry);
    await bookingQueryClient.refetchQueries({ queryKey }, { throwOnError: true });
    const bookings = bookingQueryClient.getQueryData<readonly Booking[]>(queryKey);
    return bookings?.map(({ confroom }) => confroom);
  },
  /** Whether the rooms that a planner shows as chosen are still free: it reports the answer. */
  refetchOverlaps: (): Promise<void> =>
    bookingQueryClient.refetchQueries({ queryKey: [OVERLAPS_KEY], type: 'active' }),
  isShown: (entry?: CalendarEntry): boolean =>
    bookingQueryClient.getQueryCache().find({ queryKey: getBookingsKey(entry), type: 'active' }) !==
    undefined,
});
