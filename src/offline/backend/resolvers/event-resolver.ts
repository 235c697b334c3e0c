/*
 * Answers the event fields of the schema by turning their arguments into requests to the event
 * service. The schema names an event in several ways, and `toEventUri` brings them to the one form
 * the service takes. Two answers are put together here, because their fields return other members
 * than the service does.
 */
import type { RecurrenceRange } from '../api/enums';
import type { EventService } from '../service/event-service';
import { type EventUriInput, toEventUri } from './event-uri-input';
import type { ResolverMap } from './resolver-map';

/**
 * The arguments that the attendee fields have in common; `Input` keeps the type of each field's
 * own input.
 */
interface InRange<Input> {
  uri: EventUriInput;
  recurrenceRange?: RecurrenceRange | null;
  input: Input;
}

export class EventResolver {
  constructor(private readonly service: EventService) {}

  getResolver(): ResolverMap {
    const { service } = this;
    const toRequest = <I>({ uri, recurrenceRange, input }: InRange<I>) => {
      return { uri: toEventUri(uri), recurrenceRange, input };
    };
    return {
      // `first` becomes the limit and the two bounds one interval; the other arguments go on under
      // their own names.
      events: ({ from, to, first, ...options }) =>
        service.findEvents({ ...options, interval: { from, to }, limit: first }),
      // Built by hand, since these arguments already have the service's names except for
      // `recurrentID`.
      event: ({ eventUID, calendarUID, recurrentID }) =>
        service.findEvent({ uri: { eventUID, calendarUID, recurrenceID: recurrentID } }),
      eventsBySearch: (options) => service.searchEvents(options),
      inbox: () => service.inbox(),

      createEvent: ({ event }) => service.createEvent({ eventInput: event }),
      updateEvent: ({ uri, recurrenceRange, event }) =>
        service.updateEvent({ uri: toEventUri(uri), recurrenceRange, input: event }),
      // `event` holds both the name of the event and the range. The answer repeats the occurrence
      // and the range from the request, with null for an occurrence that was not named.
      deleteEvent: async ({ event }) => {
        const { recurrenceID = null, recurrenceRange } = event;
        const { uid, calendar } = await service.deleteEvent({ uri: toEventUri(event), recurrenceRange });
        return { uid, calendar, recurrenceID, recurrenceRange };
      },
      createOverride: ({ uri }) => service.createOrFindOverride({ uri: toEventUri(uri) }),
      splitFromFollowing: ({ uri, newUID }) =>
        service.splitFromFollowing({ uri: toEventUri(uri), newUid: newUID }),
      updateEventRecurrence: ({ uri, input }) =>
        service.updateEventRecurrence({ uri: toEventUri(uri), input }),
      updateColor: ({ input }) => service.updateColor({ uri: toEventUri(input.eventURI), input }),
      // Here `event` holds the uid, so it is put in as `uid` before the conversion.
      updateReminders: ({ input }) =>
        service.updateReminders({ uri: toEventUri({ ...input, uid: input.event }), input }),
      // The event is looked up in the calendar it leaves.
      moveEventToCalendar: ({ input }) =>
        service.moveEventToCalendar({ uri: toEventUri({ ...input, calendar: input.oldCalendar }), input }),
      // The service says `calendarID` where the schema says `calendar`.
      complaintSpam: async ({ input }) => {
        const { uid, calendarID } = await service.complaintSpam({ input });
        return { uid, calendar: calendarID };
      },

      appendAttendee: (args) => service.appendAttendee(toRequest(args)),
      updateAttendee: (args) => service.updateAttendee(toRequest(args)),
      deleteAttendee: (args) => service.deleteAttendee(toRequest(args)),
      reInviteAttendee: (args) => service.reInviteAttendee(toRequest(args)),
      reactEvent: ({ input }) => service.reactEvent({ input }),
      changeOrganizer: ({ uri, user }) =>
        service.changeOrganizer({ uri: toEventUri(uri), newOrganizerEmail: user }),
    };
  }
}
