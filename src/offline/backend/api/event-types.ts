/*
 * Describes events as read, in two strengths: Event has the full set of members, and ServerEvent
 * loosens it for answers that fetch only some. Attendees come both as a flat list and as a paged
 * connection of edges with cursors. Calendars, users and reminders are shared with the calendar
 * types.
 */
import type { Calendar, PublicUser, Reminder } from './calendar-types';
import type { Access, AttendeeRole, AttendeeStatus, ComponentType, DescType, EventSource } from './enums';

/* The API's event types as the schema declares them. Times are ISO 8601 texts. */

export interface Attendee {
  email: string;
  name: string;
  role: AttendeeRole;
  status: AttendeeStatus;
}

/**
 * The richer form used by the connection and for the organizer. The name may be null here, though
 * Attendee requires it.
 */
export interface EventAttendee {
  email: string;
  name?: string | null;
  user: PublicUser;
  role: AttendeeRole;
  status: AttendeeStatus;
  isOrganizer: boolean;
  avatar: string;
  mailToLink: string;
}

export interface EventAttendeesEdge {
  node: EventAttendee;
  cursor: string;
}

/**
 * To page forward, pass endCursor on as the next request's starting point while hasNextPage is
 * true.
 */
interface EventAttendeesConnection {
  pageInfo: { startCursor: string; endCursor: string; hasNextPage: boolean; hasPreviousPage: boolean };
  edges: EventAttendeesEdge[];
}

/**
 * { day: 'TU', offset: 2 } is the second Tuesday, { day: 'FR', offset: -1 } the last Friday.
 */
export interface RecurrenceWeekday {
  /** "MO" */
  day: string;
  /** 2 is the second such day of the month, -1 the last; 0 or nothing is each of them. */
  offset?: number | null;
}

export interface Recurrence {
  /** A `RecurrenceFreq`, but a server may know more. */
  freq: string;
  interval?: number | null;
  weekdays?: RecurrenceWeekday[] | null;
  monthdays?: number[] | null;
  months?: number[] | null;
  count?: number | null;
  until?: string | null;
  text?: string | null;
  exdates?: string[] | null;
}

/**
 * Both members must be present but may be null, so test them against null: 0 is a valid
 * coordinate.
 */
export interface Geo {
  latitude: number | null;
  longitude: number | null;
}

export interface EventLocation {
  description?: string | null;
  confrooms?: string[] | null;
  geo?: Geo | null;
}

/**
 * Only filename and size are certain; an attachment without a shareID can't be kept offline.
 */
export interface Attach {
  url?: string | null;
  shareID?: string | null;
  filename: string;
  size: number;
  thumb?: string | null;
  isFolder?: boolean | null;
}

interface SuggestedEventTime {
  from: string;
  to: string;
  author: PublicUser;
  comment?: string | null;
}

interface CustomProps {
  advent: boolean;
  specProject?: string | null;
  MLPhone?: string | null;
  MLData?: object | null;
  intranet?: { subtype?: string | null } | null;
}

/** What an event knows of its calendar: all of it in an answer, two members in a stored record. */
type EventCalendar = Pick<Calendar, 'uid' | 'type'> & Partial<Calendar>;

/**
 * The calendar may be partial: only its uid and type are sure to be there, so check the rest
 * before use.
 */
export interface Event {
  uid: string;
  title: string;
  from: string;
  to: string;
  status: AttendeeStatus;
  fullDay: boolean;
  description: string;
  descType?: DescType | null;
  location?: EventLocation | null;
  attendees: Attendee[];
  suggestsEventTime: SuggestedEventTime[];
  confrooms: { email: string; title: string; role?: string | null }[];
  attendeesConnection: EventAttendeesConnection;
  attendeesCount: number;
  calendar: EventCalendar;
  reminders?: Reminder[] | null;
  attendeesCanInvite: boolean;
  timeReserved: boolean;
  recurrence?: Recurrence | null;
  call?: string | null;
  chat?: string | null;
  organizer: EventAttendee;
  /**
   * Occurrences of one series can share a uid, so uid alone is not enough to tell them apart.
   */
  recurrenceID?: string | null;
  access: Access;
  attaches: Attach[];
  isVirtual: boolean;
  isDeleted: boolean;
  payload?: string | null;
  ampToken: string;
  /**
   * Refers back to Event; a query has to choose how deep to go.
   */
  intersectingEvents: Event[];
  durationText?: string | null;
  isOrganizer: boolean;
  updatedAt: string;
  inviteMessageInfo?: object | null;
  inviteMessageAttaches?: object[] | null;
  source: EventSource;
  color: string;
  customProps?: CustomProps | null;
  note?: { uid: string } | null;
  hasConfrooms: boolean;
  isDescriptionHTML: boolean;
  componentType: ComponentType;
}

/** An event as the client's documents fetch it: members that they leave out are absent. */
export interface ServerEvent
  extends Omit<Partial<Event>, 'attendeesConnection' | 'customProps' | 'organizer'> {
  /**
   * Partial made these optional, so they are declared again as required: an event can't be placed
   * or identified without them.
   */
  uid: string;
  from: string;
  to: string;
  calendar: EventCalendar;
  /**
   * Left out of the base type by Omit, because an interface can't widen a member it inherits. When
   * a connection is present its edges must be too, but cursors and page info may be absent.
   */
  attendeesConnection?: {
    pageInfo?: { hasNextPage?: boolean };
    edges: {
      cursor?: string;
      node: { user: PublicUser; role: AttendeeRole; status: AttendeeStatus; isOrganizer?: boolean };
    }[];
  } | null;
  customProps?: Partial<CustomProps> | null;
  /**
   * Flat and with only the e-mail certain, unlike Event's organizer, which nests a user.
   */
  organizer?: { email: string; name?: string | null; role?: AttendeeRole; status?: AttendeeStatus } | null;
}
