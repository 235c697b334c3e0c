/**
 * Builds one calendar event as plain data in the shape of a GraphQL answer, naming the type of
 * each nested object. The index alone decides what differs between events, so the same index gives
 * an equal event on each call, and the uid stays unique per index. People, calendars and attendee
 * edges come from small helpers that make new objects every time, so two events share none of them
 * by reference.
 */
const MINUTE_MS = 60_000;

/** An event as the calendar API gives it, with everything that the views ask for. */
export function createEvent(index: number) {
  // Month 11 is December. Starts lie 20 minutes apart and events last 30, so neighbours overlap by
  // 10: index 3 runs from 01:00 to 01:30 UTC.
  const start = Date.UTC(2026, 11, 1) + index * 20 * MINUTE_MS;
  // Also serves as the recurrenceID, except where the index divides by three and that field is
  // null.
  const from = new Date(start).toISOString();
  return {
    __typename: 'Event' as const,
    uid: `EVENT-${index}`,
    title: `Планёрка ${index}`,
    from,
    to: new Date(start + 30 * MINUTE_MS).toISOString(),
    fullDay: false,
    recurrenceID: index % 3 ? from : null,
    status: 'ACCEPTED' as const,
    call: null,
    color: '',
    description: 'Обсудить планы и сроки',
    descType: 'TEXT' as const,
    calendar: createCalendar(index % 5),
    access: 'FULL' as const,
    isVirtual: false,
    isOrganizer: true,
    isDeleted: false,
    inviteMessageInfo: null,
    inviteMessageAttaches: null,
    source: 'WEB' as const,
    customProps: null,
    attendeesCanInvite: true,
    updatedAt: '2026-11-01T00:00:00Z',
    attendeesCount: 3,
    attendeesConnection: {
      __typename: 'EventAttendeesConnection' as const,
      edges: ['anna', 'boris', 'vera'].map(createEdge),
      pageInfo: { __typename: 'AttendeePageInfo' as const, hasNextPage: false },
    },
    reminders: [{ __typename: 'Reminder' as const, type: 'push' as const, interval: 900 }],
    recurrence: null,
    organizer: {
      ...createPerson('anna'),
      __typename: 'EventAttendee' as const,
      role: 'REQUIRED' as const,
      status: 'ACCEPTED' as const,
    },
    location: { __typename: 'Location' as const, description: 'Переговорная', geo: null },
    attaches: [],
  };
}

export type ServerEvent = ReturnType<typeof createEvent>;

/**
 * An attendee keeps this object whole under user, while the organizer spreads it and then
 * overrides its type name.
 */
function createPerson(name: string) {
  return { __typename: 'PublicUser' as const, name, email: `${name}@korvalo.example` };
}

function createCalendar(index: number) {
  return {
    __typename: 'Calendar' as const,
    uid: `CALENDAR-${index}`,
    color: '#9EDBFF',
    isMLCostil: false,
    type: 'PERSONAL' as const,
    title: `Календарь ${index}`,
    owner: createPerson('anna'),
  };
}

function createEdge(name: string) {
  return {
    __typename: 'EventAttendeesEdge' as const,
    cursor: name,
    node: {
      __typename: 'EventAttendee' as const,
      user: createPerson(name),
      status: 'ACCEPTED' as const,
      role: 'REQUIRED' as const,
      isOrganizer: name === 'anna',
    },
  };
}
