/*
 * Turns an event received from the server into a record for the store. Defaults are laid down
 * first, then the event with its derived keys, then attendees and members that need a fallback or
 * a set value. A recurrence that looks odd is logged on the way but does not stop the conversion.
 */
import { Access, AttendeeStatus, DescType, EventSource } from '../api/enums';
import type { Recurrence } from '../api/schema.generated';
import type { ServerEvent } from '../api/server-event';
import type { OfflineLogger } from '../logging/offline-logger';
import { isRecurrenceFreq, normalizeFreq } from '../recurrence/normalize-recurrence';
import { withEventKeys } from './event-keys';
import type { EventRecord } from './event-record';
import { componentTypeOf } from './event-tests';
import { toAttendee, toAttendeeLinks, toOrganizer } from './new-attendee';

/**
 * Only reports: it neither throws nor alters the rule.
 */
function reportOddRecurrence(eventUid: string, recurrence: Recurrence, logger: OfflineLogger): void {
  const { count, until, freq, interval } = recurrence;
  // A recurrence rule may end by count or by date, not by both.
  if (count && until) {
    logger.warn('count and until both present in recurrence', { eventUid, count, until });
    // The keys go out as text: a count of 5 becomes '5', and a missing interval '1'.
    logger.tracer.error(new Error('count and until in recurrence'), 'offline-recurrence', {
      keys: { eventUid, count: String(count), until, freq: freq ?? '', interval: String(interval ?? 1) },
    });
  }
  // A null or empty freq is not reported, only one that is present and unknown.
  if (freq && !isRecurrenceFreq(freq)) {
    logger.warn('invalid freq in recurrence', { eventUid, freq });
    logger.tracer.error(new Error('invalid recurrence freq'), 'offline-recurrence-freq', {
      keys: { eventUid, freq },
    });
  }
}

function toAttendees({
  attendeesConnection,
}: ServerEvent): Pick<EventRecord, 'attendees' | 'attendeesConnection'> {
  // An event sent without a connection gets empty lists, not a failure.
  const edges = attendeesConnection?.edges ?? [];
  // Both lists come from the same edges in the same order. `hasNextPage` keeps the server's
  // answer, so a partial list still shows that there is more. In a node, `isOrganizer` is false
  // unless the server sent it, while email and name are taken from `user` and replace what the
  // node had.
  return {
    attendees: edges.map(({ node: { user, role, status } }) => toAttendee({ ...user, role, status })),
    attendeesConnection: {
      pageInfo: {
        hasNextPage: attendeesConnection?.pageInfo?.hasNextPage ?? false,
        startCursor: '',
        endCursor: '',
        hasPreviousPage: false,
      },
      edges: edges.map(({ cursor = '', node }) => ({
        cursor,
        node: {
          isOrganizer: false,
          ...node,
          email: node.user.email,
          name: node.user.name,
          ...toAttendeeLinks(node.user.email),
        },
      })),
    },
  };
}

/** What the schema promises and the client's documents do not ask for. */
const UNFETCHED_MEMBERS = {
  title: '',
  description: '',
  status: AttendeeStatus.ACCEPTED,
  fullDay: false,
  suggestsEventTime: [],
  confrooms: [],
  attendeesCount: 0,
  attendeesCanInvite: false,
  access: Access.READ,
  attaches: [],
  isVirtual: false,
  isDeleted: false,
  isOrganizer: false,
  updatedAt: '',
  color: '',
} satisfies Partial<EventRecord>;

/** The record of an event as the server sent it. An odd rule is reported and stored all the same. */
export function serverEventToRecord(event: ServerEvent, logger?: OfflineLogger): EventRecord {
  const { recurrence } = event;
  // Without a logger the rule is not checked, and the record comes out the same.
  if (logger && recurrence) reportOddRecurrence(event.uid, recurrence, logger);
  // The order matters: what the server sent replaces the defaults, and the members after the
  // spreads replace what it sent, so `timeReserved` is true here whatever came in. The keys are
  // derived from the rule as received; its normalized freq is put in afterwards. An event without
  // an organizer gets one with an empty email, and a null `descType` becomes TEXT.
  return {
    ...UNFETCHED_MEMBERS,
    ...withEventKeys(event),
    ...toAttendees(event),
    recurrence: recurrence ? { ...recurrence, freq: normalizeFreq(recurrence.freq) } : null,
    customProps: { ...event.customProps, advent: false },
    organizer: { ...toOrganizer({ email: '', ...event.organizer }), ...event.organizer },
    componentType: componentTypeOf(event.calendar),
    descType: event.descType ?? DescType.TEXT,
    source: event.source ?? EventSource.WEB,
    hasConfrooms: Boolean(event.hasConfrooms),
    isDescriptionHTML: false,
    timeReserved: true,
    ampToken: '',
    intersectingEvents: [],
    __createdInOffline: 0,
  };
}
