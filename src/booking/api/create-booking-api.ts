// biome-ignore-all lint/correctness/noComponentHookFactories: the hooks differ by client only, and are called alike.
import {
  keepPreviousData,
  skipToken,
  type UseQueryOptions,
  useQuery,
  useQueryClient,
} from '@tanstack/react-query';
import { type AxiosInstance, isAxiosError } from 'axios';
import {
  ASKED_ONCE,
  getBookingsKey,
  MAX_RETRIES,
  OVERLAPS_KEY,
  retryUntilAnswered,
  retryUntilKnown,
  UnknownYetError,
} from './booking-query-client';
import { createBookingRequests, type FreeBusyParams, type OverlapsParams } from './create-booking-requests';
import type {
  ApiConfig,
  BookingFilters,
  CalendarEntry,
  ConfroomOverlaps,
  Office,
  OfficeLocation,
} from './records';

/** Offices and rooms hardly change while the page is open. */
const KEPT = { staleTime: Number.POSITIVE_INFINITY, ...ASKED_ONCE };

export type BookingApi = ReturnType<typeof createBookingApi>;

export function createBookingApi(client: AxiosInstance, config: ApiConfig = {}) {
  const {
    freeBusyRefetchInterval = 60_000,
    findOverlapsRefetchInterval = 60_000,
    overlapsStaleTime = 30_000,
  } = config;
  const requests = createBookingRequests(client);

  function useOffices(options?: Partial<UseQueryOptions<Office[]>>) {
    return useQuery({
      queryKey: ['offices'],
      queryFn: requests.fetchOffices,
      ...KEPT,
      // Nobody watches it while its failure shows in place of the planner. Dropped, it would not come back by itself.
      gcTime: Number.POSITIVE_INFINITY,
      throwOnError: true,
      ...options,
    });
  }

  function useLocations(officeId: number | null) {
    return useQuery({
      queryKey: ['locations', officeId],
      queryFn: officeId ? () => requests.fetchLocations(officeId) : skipToken,
      ...KEPT,
    });
  }

  function useConfrooms(location: OfficeLocation | null, filters: BookingFilters) {
    return useQuery({
      queryKey: ['confrooms', location?.id, filters],
      queryFn: location ? () => requests.fetchConfrooms(location.id, filters) : skipToken,
      ...KEPT,
    });
  }

  function useFreeBusy({ confroomIds, from, to, ...entry }: FreeBusyParams) {
    return useQuery({
      queryKey: ['freeBusy', confroomIds, from.toISOString(), to.toISOString(), entry],
      queryFn: () => requests.fetchFreeBusy({ confroomIds, from, to, ...entry }),
      enabled: confroomIds.length > 0,
      refetchInterval: freeBusyRefetchInterval,
      placeholderData: keepPreviousData,
    });
  }

  function useOverlaps(confroomIds: readonly number[], params: OverlapsParams, isEnabled: boolean) {
    const queryClient = useQueryClient();
    const { repeats, calendarUid, eventUid, ownerEmail, unansweredUid } = params;
    const entry = { calendarUid, eventUid, ownerEmail, unansweredUid };
    const roomsKey = [OVERLAPS_KEY, confroomIds.join(','), entry];
    const { data, isFetching, isError, error, isPlaceholderData } = useQuery({
      queryKey: [...roomsKey, repeats],
      queryFn: () => requests.fetchOverlapsInBatches(confroomIds, { repeats, ...entry }),
      enabled: isEnabled && confroomIds.length > 0,
      staleTime: overlapsStaleTime,
      refetchInterval: findOverlapsRefetchInterval,
      // Nobody asks while the page is hidden, and a room may be taken in that time.
      refetchOnWindowFocus: true,
      // What is known of the same rooms at other dates, so that the chips do not flicker.
      placeholderData: () => queryClient.getQueriesData<ConfroomOverlaps>({ queryKey: roomsKey })[0]?.[1],
    });
    const isMissing = !data || isPlaceholderData;
    return { data: { ...data }, isFetching, isError, error, isMissing };
  }

  /** Having none is no answer for as long as `areUnknown` says so. */
  function useBookings(entry: CalendarEntry | undefined, areUnknown: () => boolean = () => false) {
    async function fetchBookings() {
      const isEarly = areUnknown();
      const bookings = await requests.fetchBookings(entry);
      if (isEarly && bookings.length === 0) throw new UnknownYetError();
      return bookings;
    }
    return useQuery({
      queryKey: getBookingsKey(entry),
      queryFn: fetchBookings,
      enabled: Boolean(entry?.eventUid),
      gcTime: 0,
      retry: retryUntilKnown,
      ...ASKED_ONCE,
    });
  }

  /** It is asked until somebody answers. By its `error` nobody has to wait for that longer than for other answers. */
  function useConfroomsEnabled() {
    const { data, error, isLoading, failureCount, failureReason } = useQuery({
      queryKey: ['confroomsEnabled'],
      queryFn: requests.fetchConfroomsEnabled,
      ...KEPT,
      // A failure would send whoever opens a form in a tunnel to another way of booking, and hide the event's rooms.
      retry: retryUntilAnswered,
    });
    const isUnanswered = failureCount > MAX_RETRIES && isAxiosError(failureReason) && !failureReason.response;
    return { data, error: isUnanswered ? failureReason : error, isLoading };
  }

  return {
    useOffices,
    useLocations,
    useConfrooms,
    useFreeBusy,
    useOverlaps,
    useBookings,
    useConfroomsEnabled,
  };
}
