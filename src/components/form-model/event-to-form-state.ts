import { type DisplayEvent, toFormDescription } from '@/client/models';
import { DEFAULT_RECURRENCE, toShownRule } from '@/components/recurrence';
import { CallLinkState } from '@/config';
import { omitTypename } from '@/foundation/plain-data';
import { joinLines } from '@/foundation/text';
import type { EventFormState } from './event-form-state';
import { attendeesFromConnection } from './form-attendee';
import { getLocalStart } from './range/date-time-range';
import { getUsualStart } from './range/get-usual-start';

export function eventToFormState(event: DisplayEvent & { specProject?: string }): EventFormState {
  const { attendeesConnection, customProps, location, organizer } = event;
  return {
    uid: event.uid,
    recurrenceID: event.recurrenceID,
    title: event.title,
    calendar: event.calendar,
    from: event.from,
    to: event.to,
    fullDay: event.fullDay,
    description: toFormDescription(event),
    descType: event.descType ?? undefined,
    // Other programs give the name and the address a line each. The field has one, and would write them together.
    location: {
      description: joinLines(location?.description ?? '').trim(),
      geo: omitTypename(location?.geo ?? null),
    },
    hasConfrooms: event.hasConfrooms,
    bookedRooms: event.confrooms?.map(({ title, email }) => title || email),
    recurrence: event.recurrence
      ? toShownRule({
          recurrence: omitTypename(event.recurrence),
          start: event.recurrenceID ? getUsualStart(event.recurrenceID, event) : getLocalStart(event),
          fullDay: event.fullDay,
        })
      : DEFAULT_RECURRENCE,
    attendees: attendeesFromConnection(attendeesConnection, organizer.email),
    attendeesCount: event.attendeesCount,
    hasMoreAttendees: attendeesConnection.pageInfo.hasNextPage,
    deletedAttendees: [],
    organizer,
    attendeesCanInvite: event.attendeesCanInvite,
    eventSource: event.source ?? null,
    // Also those of a channel that the form does not show: a save sends the whole list and would delete them.
    reminders: event.reminders?.length ? omitTypename(event.reminders) : undefined,
    call: event.call ?? '',
    callStage: event.call ? CallLinkState.COMPLETE : CallLinkState.DEFAULT,
    attaches: event.attaches,
    inviteAttaches: event.inviteMessageAttaches ?? undefined,
    message: event.inviteMessageInfo ?? undefined,
    color: event.color,
    note: event.note ?? null,
    phone: customProps?.MLPhone || undefined,
    updatedAt: event.updatedAt,
    access: event.access,
    mlData: customProps?.MLData ?? undefined,
    specProject: event.specProject || customProps?.specProject || undefined,
  };
}
