import type { EventCalendar } from '../events/event-record';
import type { CustomProps, Event, EventAttendee } from './schema.generated';

type OptionalMembers<T, Known extends keyof T> = Pick<T, Known> & Partial<T>;

/** An event as the client's documents fetch it: members that they leave out are absent. */
export interface ServerEvent
  extends OptionalMembers<
    Omit<Event, 'attendeesConnection' | 'calendar' | 'customProps' | 'organizer'>,
    'uid' | 'from' | 'to'
  > {
  calendar: EventCalendar;
  attendeesConnection?: {
    pageInfo?: { hasNextPage?: boolean };
    edges: {
      cursor?: string;
      node: OptionalMembers<EventAttendee, 'user' | 'role' | 'status'>;
    }[];
  } | null;
  customProps?: Partial<CustomProps> | null;
  organizer?: OptionalMembers<EventAttendee, 'email'> | null;
}
