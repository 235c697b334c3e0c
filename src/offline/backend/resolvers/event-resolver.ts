import type { Reminder } from '../api/calendar-types';
import type { RecurrenceRange } from '../api/enums';
import type {
  AppendAttendeeInput,
  AttendeeInput,
  DeleteAttendeeInput,
  EventInput,
  ReactEventInput,
  ReInviteAttendeeInput,
  UpdateEventInput,
  UpdateEventRecurrenceInput,
} from '../api/event-inputs';
import type { EventService } from '../service/event-service';
import { type EventUriInput, toEventUri } from './event-uri-input';

interface EventsArguments {
  from: string;
  to: string;
  calendars?: string[] | null;
  buildVirtual?: boolean | null;
  first?: number | null;
  showDeclined?: boolean | null;
  fallbackDefaultCalendar?: boolean | null;
}

interface EventArguments {
  eventUID: string;
  calendarUID: string;
  recurrentID?: string | null;
}

interface SearchArguments {
  from: string;
  to: string;
  calendars?: string[] | null;
  pattern: string;
  limit?: number | null;
  offset?: number | null;
}

interface InRange {
  uri: EventUriInput;
  recurrenceRange?: RecurrenceRange | null;
}

interface DeletedEventInput extends EventUriInput {
  recurrenceRange?: RecurrenceRange | null;
}

export class EventResolver {
  constructor(private readonly service: EventService) {}

  getResolver() {
    return { ...this.getQueries(), ...this.getMutations(), ...this.getAttendeeMutations() };
  }

  private getQueries() {
    const { service } = this;
    return {
      events: ({ from, to, calendars, first, ...flags }: EventsArguments) =>
        service.findEvents({
          interval: { from, to },
          calendars,
          limit: first,
          buildVirtual: Boolean(flags.buildVirtual),
          showDeclined: Boolean(flags.showDeclined),
          fallbackDefaultCalendar: Boolean(flags.fallbackDefaultCalendar),
        }),
      event: ({ eventUID, calendarUID, recurrentID }: EventArguments) =>
        service.findEvent({ uri: { eventUID, calendarUID, recurrenceID: recurrentID } }),
      eventsBySearch: ({ from, to, pattern, calendars, limit, offset }: SearchArguments) =>
        service.searchEvents({
          from,
          to,
          pattern,
          calendars: calendars ?? undefined,
          limit: limit ?? undefined,
          offset: offset ?? undefined,
        }),
      inbox: () => service.inbox(),
    };
  }

  private getMutations() {
    const { service } = this;
    return {
      createEvent: ({ event }: { event: EventInput }) => service.createEvent({ eventInput: event }),
      updateEvent: ({ uri, recurrenceRange, event }: InRange & { event: UpdateEventInput }) =>
        service.updateEvent({ uri: toEventUri(uri), recurrenceRange, input: event }),
      deleteEvent: async ({ event }: { event: DeletedEventInput }) => {
        const { recurrenceID = null, recurrenceRange } = event;
        const { uid, calendar } = await service.deleteEvent({ uri: toEventUri(event), recurrenceRange });
        return { uid, calendar, recurrenceID, recurrenceRange };
      },
      createOverride: ({ uri }: { uri: EventUriInput }) =>
        service.createOrFindOverride({ uri: toEventUri(uri) }),
      splitFromFollowing: ({ uri, newUID }: { uri: EventUriInput; newUID: string }) =>
        service.splitFromFollowing({ uri: toEventUri(uri), newUid: newUID }),
      updateEventRecurrence: ({ uri, input }: { uri: EventUriInput; input: UpdateEventRecurrenceInput }) =>
        service.updateEventRecurrence({ uri: toEventUri(uri), input }),
      updateColor: ({ input }: { input: { eventURI: EventUriInput; color: string } }) =>
        service.updateColor({ uri: toEventUri(input.eventURI), input }),
      updateReminders: ({
        input,
      }: {
        input: Omit<EventUriInput, 'uid'> & { event: string; reminders: Reminder[] };
      }) => service.updateReminders({ uri: toEventUri({ ...input, uid: input.event }), input }),
      moveEventToCalendar: ({
        input,
      }: {
        input: Omit<EventUriInput, 'calendar'> & { oldCalendar: string; newCalendar: string };
      }) =>
        service.moveEventToCalendar({ uri: toEventUri({ ...input, calendar: input.oldCalendar }), input }),
      complaintSpam: async ({ input }: { input: { uid: string; calendar: string } }) => {
        const { uid, calendarID } = await service.complaintSpam({ input });
        return { uid, calendar: calendarID };
      },
    };
  }

  private getAttendeeMutations() {
    const { service } = this;
    const toRequest = <I>({ uri, recurrenceRange, input }: InRange & { input: I }) => {
      return { uri: toEventUri(uri), recurrenceRange, input };
    };
    return {
      appendAttendee: (args: InRange & { input: AppendAttendeeInput }) =>
        service.appendAttendee(toRequest(args)),
      updateAttendee: (args: InRange & { input: AttendeeInput }) => service.updateAttendee(toRequest(args)),
      deleteAttendee: (args: InRange & { input: DeleteAttendeeInput }) =>
        service.deleteAttendee(toRequest(args)),
      reInviteAttendee: (args: InRange & { input: ReInviteAttendeeInput }) =>
        service.reInviteAttendee(toRequest(args)),
      reactEvent: ({ input }: { input: ReactEventInput }) => service.reactEvent({ input }),
      changeOrganizer: ({ uri, user }: { uri: EventUriInput; user: string }) =>
        service.changeOrganizer({ uri: toEventUri(uri), newOrganizerEmail: user }),
    };
  }
}
