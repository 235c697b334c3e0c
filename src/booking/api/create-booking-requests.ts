/*
 * Turns the booking service's endpoints into functions that return plain data. Each answer wraps
 * its value in a named field, which is unwrapped here, and a missing field becomes an error. Most
 * requests are a single GET; overlaps are posted in batches of rooms, and their start times are
 * turned from text into Date objects. The functions keep no state of their own besides the given
 * client.
 */
import type { AxiosInstance, AxiosResponse } from 'axios';
import { chunk, mapValues, minBy } from 'es-toolkit';
import {
  type Booking,
  type BookingFilters,
  type ByConfroomId,
  type CalendarEntry,
  type Confroom,
  type ConfroomFreeBusy,
  type ConfroomOverlapInfo,
  type ConfroomOverlaps,
  FACILITIES,
  type Office,
  type OfficeLocation,
  type RepeatInterval,
} from './records';

const MAX_CONFROOMS_A_REQUEST = 10;

export interface FreeBusyParams extends RepeatInterval, Partial<CalendarEntry> {
  confroomIds: readonly number[];
}

export interface OverlapsParams extends Partial<Omit<CalendarEntry, 'recurrenceId'>> {
  repeats: readonly RepeatInterval[];
  /** What an unanswered save may have made of the event: that is not in its way either. */
  unansweredUid?: string;
}

/**
 * Overlaps as they arrive: the starts are still text, and the list may be null or absent.
 */
type SentOverlaps = Record<string, Omit<ConfroomOverlapInfo, 'overlaps'> & { overlaps?: string[] | null }>;

/** An answer without its field, such as a proxy's page, must not pass for "no rooms". */
async function unwrap<T>(
  field: string,
  request: Promise<AxiosResponse<Record<string, T> | null>>,
): Promise<T> {
  // Only null and undefined count as missing, so `false` and an empty list pass as real answers.
  const value = (await request).data?.[field];
  if (value === undefined || value === null) throw new Error(`The room service's answer has no "${field}"`);
  return value;
}

export function createBookingRequests(client: AxiosInstance) {
  const get = <T>(field: string, path: string, params?: object) =>
    unwrap<T>(field, client.get(path, { params }));

  async function fetchOverlaps(
    confroomIds: readonly number[],
    params: OverlapsParams,
  ): Promise<ConfroomOverlaps> {
    const request = client.post('/api/booking/find_overlaps/', { ...params, confroomIds });
    return mapValues(await unwrap<SentOverlaps>('overlaps', request), (info) => ({
      ...info,
      overlaps: (info.overlaps ?? []).map((start) => new Date(start)),
    }));
  }

  /** One batch after the other; the first that fails ends it. */
  async function fetchInBatches(
    confroomIds: readonly number[],
    params: OverlapsParams,
  ): Promise<ConfroomOverlaps> {
    // Results are keyed by room, so batches merge into one object: 25 rooms take three requests,
    // of 10, 10 and 5. No rooms means no request and an empty result.
    const merged: ConfroomOverlaps = {};
    for (const batch of chunk(confroomIds, MAX_CONFROOMS_A_REQUEST)) {
      Object.assign(merged, await fetchOverlaps(batch, params));
    }
    return merged;
  }

  return {
    fetchOffices: () => get<Office[]>('offices', '/api/offices/'),
    fetchLocations: (officeId: number) => get<OfficeLocation[]>('locations', '/api/locations/', { officeId }),
    // Just the facilities that are switched on are sent. A capacity of 0 becomes undefined, like
    // one that is not set, and the client's serializer then leaves the parameter out.
    fetchConfrooms: (locationId: number, filters: BookingFilters) =>
      get<Confroom[]>('confrooms', '/api/confrooms/', {
        locationId,
        facility: FACILITIES.filter((facility) => filters[facility]),
        capacity: filters.capacity || undefined,
      }),
    fetchFreeBusy: (params: FreeBusyParams) =>
      get<ByConfroomId<ConfroomFreeBusy>>('freeBusy', '/api/confrooms/freebusy/', params),
    fetchBookings: (entry?: CalendarEntry) => get<Booking[]>('bookings', '/api/booking/', entry),
    fetchConfroomsEnabled: () => get<boolean>('confroomsEnabled', '/api/confrooms/check/'),

    // `unansweredUid` is taken out of the parameters here, so it is not sent under its own name;
    // it takes the place of `eventUid` in a second round instead.
    async fetchOverlapsInBatches(
      confroomIds: readonly number[],
      { unansweredUid, ...params }: OverlapsParams,
    ): Promise<ConfroomOverlaps> {
      const overlaps = await fetchInBatches(confroomIds, params);
      if (!unansweredUid || unansweredUid === params.eventUid) return overlaps;
      // Under the name that is not the event's, its own bookings count as somebody else's.
      const others = await fetchInBatches(confroomIds, { ...params, eventUid: unansweredUid });
      // For each room the shorter list wins: 3 overlaps under the event's own name and 0 under the
      // unanswered one give 0. A room that the second round does not mention keeps its first
      // result.
      return mapValues(
        overlaps,
        (info, id) => minBy([info, others[id] ?? info], (each) => each.overlaps.length) ?? info,
      );
    },
  };
}
