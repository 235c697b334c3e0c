/*
 * Plays what a colleague, or the user on a second device, does to a calendar while its page is
 * open. `playPart` finds a part by its name, and the part sends GraphQL operations through `run`
 * in the name of one of the two. Parts that change an existing event first ask for the coming
 * seven days, take the first event that fits and do nothing when there is none. No state is kept
 * between plays.
 */
import { randomUUID } from 'node:crypto';
import type { ExecutionResult } from 'graphql';
import { MS_IN_HOUR } from '@/foundation/dates';
import type { EventWithCalendar } from '@/offline/backend';
import type { OperationRequest } from './api/execute-operation';
import { colleagues } from './seed/people';

interface Stage {
  /** The signed-in user's. */
  email: string;
  /**
   * `email` is the person who acts, so one stage serves both the user and the colleague.
   */
  run(email: string, operation: OperationRequest): Promise<ExecutionResult>;
}

type FoundEvent = Pick<
  EventWithCalendar,
  'uid' | 'from' | 'to' | 'recurrenceID' | 'status' | 'access' | 'fullDay' | 'calendar' | 'organizer'
>;

const { oleg } = colleagues;

function toHours(from: number): { from: string; to: string } {
  return { from: new Date(from).toISOString(), to: new Date(from + MS_IN_HOUR).toISOString() };
}

async function create({ run }: Stage, email: string, event: object): Promise<void> {
  // Rounded up to the full hour: 10:20 gives 11:00, while 11:00 sharp stays. `event` is spread
  // last below, so a caller may replace any default.
  const start = Math.ceil(Date.now() / MS_IN_HOUR) * MS_IN_HOUR;
  await run(email, {
    query: 'mutation ($event: EventInput!) { createEvent(event: $event) { uid } }',
    variables: { event: { uid: randomUUID().toUpperCase(), description: '', ...toHours(start), ...event } },
  });
}

/** What a person has next, of the events that fit. */
async function findNext(
  { run }: Stage,
  email: string,
  fits: (event: FoundEvent) => boolean,
): Promise<FoundEvent | undefined> {
  // Declined events are asked for too: otherwise an invitation that was declined could not be
  // found again to accept it.
  const { data } = await run(email, {
    query: `query ($from: Time!, $to: Time!) {
      events(from: $from, to: $to, buildVirtual: true, showDeclined: true) {
        uid from to recurrenceID status access fullDay calendar { uid } organizer { email }
      }
    }`,
    variables: {
      from: new Date().toISOString(),
      to: new Date(Date.now() + 7 * 24 * MS_IN_HOUR).toISOString(),
    },
  });
  // A failed operation may bring no `data`; that counts as a week without events.
  const events = (data?.events ?? []) as FoundEvent[];
  return events.find((event) => Date.parse(event.from) > Date.now() && fits(event));
}

/**
 * Full-day events are left out because `toHours` would make a single hour of them.
 */
const canMove = ({ access, fullDay, status }: FoundEvent) =>
  access === 'FULL' && !fullDay && status !== 'DECLINED';

/** His own calendar holds only meetings with the user; those of the team are no invitations. */
const isOlegsMeeting = (event: FoundEvent) =>
  canMove(event) && event.organizer.email === oleg.email && event.calendar.uid !== 'TEAM';

const toUri = ({ uid, calendar, recurrenceID }: FoundEvent) => ({
  uid,
  calendar: calendar.uid,
  recurrenceID,
});

/**
 * The new time lasts one hour and begins an hour after the old start, whatever the event's length:
 * 14:00 to 14:30 becomes 15:00 to 16:00.
 */
async function moveNext(stage: Stage, email: string, fits: (event: FoundEvent) => boolean): Promise<void> {
  const event = await findNext(stage, email, fits);
  if (!event) return;
  await stage.run(email, {
    query:
      'mutation ($uri: EventURI!, $event: UpdateEventInput!) { updateEvent(uri: $uri, event: $event) { uid } }',
    variables: { uri: toUri(event), event: toHours(Date.parse(event.from) + MS_IN_HOUR) },
  });
}

async function deleteNext(stage: Stage, email: string, fits: (event: FoundEvent) => boolean): Promise<void> {
  const event = await findNext(stage, email, fits);
  if (!event) return;
  await stage.run(email, {
    query: 'mutation ($event: DeleteEventInput!) { deleteEvent(event: $event) { uid } }',
    variables: { event: toUri(event) },
  });
}

/** Things that happen to a calendar while its page is open. */
const parts: Record<string, (stage: Stage) => Promise<void>> = {
  invite: (stage) =>
    create(stage, oleg.email, {
      title: 'Срочный разговор',
      attendees: [{ email: stage.email, role: 'REQUIRED' }],
    }),

  /** He changes his mind each time. */
  answer: async (stage) => {
    // `toCopy` gives the organizer FULL and a guest WRITE, so WRITE marks the copy that a guest
    // has of an invitation.
    const isInvitation = ({ access, organizer }: FoundEvent) =>
      access === 'WRITE' && organizer.email === stage.email;
    const event = await findNext(stage, oleg.email, isInvitation);
    if (!event) return;
    // Whatever is not accepted yet, declined or unanswered, becomes accepted; the next play on the
    // same event turns it round.
    const status = event.status === 'ACCEPTED' ? 'DECLINED' : 'ACCEPTED';
    const recurrenceRange = event.recurrenceID ? 'ONE' : 'ALL';
    await stage.run(oleg.email, {
      query: 'mutation ($input: ReactEventWithStatusInput!) { reactEvent(input: $input) { uid } }',
      variables: { input: { ...toUri(event), status, recurrenceRange } },
    });
  },

  create: (stage) => create(stage, stage.email, { title: 'С другого телефона' }),

  move: (stage) => moveNext(stage, stage.email, canMove),
  delete: (stage) => deleteNext(stage, stage.email, canMove),

  /** What Oleg does to his invitations shows on the page of updates. */
  postpone: (stage) => moveNext(stage, oleg.email, isOlegsMeeting),
  cancel: (stage) => deleteNext(stage, oleg.email, isOlegsMeeting),

  share: async (stage) => {
    // The fresh uid makes each play add another calendar instead of meeting the one from the last
    // play.
    const calendar = {
      uid: randomUUID().toUpperCase(),
      title: 'Общие дела',
      description: '',
      reminders: [],
      sortWeight: 9,
      attendees: [{ email: stage.email, access: 'READ' }],
    };
    await stage.run(oleg.email, {
      query: 'mutation ($calendar: CalendarInput!) { createCalendar(calendar: $calendar) { uid } }',
      variables: { calendar },
    });
  },

  withdraw: async (stage) => {
    await stage.run(oleg.email, {
      query:
        'mutation ($email: String!) { deleteCalendarAttendee(uid: "TEAM", attendee: $email) { access } }',
      variables: { email: stage.email },
    });
  },
};

/** False for a part that nobody plays. */
export async function playPart(name: string, stage: Stage): Promise<boolean> {
  // A map knows only the parts' own names; indexing the object with `toString` would find an
  // inherited function.
  const part = new Map(Object.entries(parts)).get(name);
  await part?.(stage);
  // True says that the part exists, not that it changed anything: without a fitting event it ends
  // quietly.
  return part !== undefined;
}
