import type { ConfroomStatus } from '../confroom-status';

export interface Office {
  id: number;
  name: string;
  town?: { name: string };
}

export interface OfficeLocation {
  id: number;
  name: string;
  office?: Office;
}

export interface Confroom {
  id: number;
  name: string;
  capacity?: number;
  /** How many days ahead a series may book it. */
  daysLimit?: number;
  location?: OfficeLocation;
}

export interface BusyInterval {
  from: string | Date;
  to: string | Date;
  ownerEmail?: string;
}

export interface ConfroomFreeBusy {
  freeBusy: BusyInterval[];
}

export interface ConfroomOverlapInfo {
  confroomId: number;
  status: ConfroomStatus;
  /** The starts of those asked intervals at which the room is taken. */
  overlaps: Date[];
}

export type ByConfroomId<T> = Readonly<Record<number, T>>;
export type ConfroomOverlaps = ByConfroomId<ConfroomOverlapInfo>;

export interface Booking {
  confroom: Confroom;
}

/** A saved event, as the room service knows it. */
export interface CalendarEntry {
  calendarUid: string;
  eventUid: string;
  ownerEmail: string;
  recurrenceId?: string;
}

export interface RepeatInterval {
  from: Date;
  to: Date;
}

export const FACILITIES = ['projector', 'polycom', 'phone'] as const;
export type Facility = (typeof FACILITIES)[number];

export interface BookingFilters extends Record<Facility, boolean> {
  capacity: number | null;
}

export interface ApiConfig {
  apiPrefix?: string;
  /** Asked before every request; told which token the service has refused, if it has. */
  getAccessToken?: (refused?: string) => string | null | undefined | Promise<string | null | undefined>;
  freeBusyRefetchInterval?: number;
  findOverlapsRefetchInterval?: number;
  overlapsStaleTime?: number;
}
