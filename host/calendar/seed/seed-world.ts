/*
 * Fills a calendar world with the signed-in user, four colleagues, their calendars and events, all
 * laid around the moment in the options. seedWorld sets the order: first the user, then the
 * colleagues, then a delivery, and after it one invitation is declined and delivered again. Both
 * sowUser and sowColleagues create people before they put events into default calendars, and add
 * further calendars through sowCalendar. That one copies the person's default calendar, stores the
 * copy under a new uid and sows events into it.
 */
import {
  Access,
  AttendeeStatus,
  type CalendarAttendee,
  CalendarInviteType,
  type CalendarRecord,
  CalendarType,
} from '@/offline/backend';
import { subscribeToPublicCalendar } from '../calendars/subscribe-to-public-calendar';
import type { Account } from '../world/account';
import type { CalendarWorld } from '../world/calendar-world';
import { createPerson, toDefaultCalendarUid } from '../world/create-person';
import {
  denisEvents,
  getOlegEvents,
  holidaysEvents,
  projectEvents,
  teamEvents,
  timetable,
  yogaEvents,
} from './colleagues-events';
import { type SeedEvent, type SeedMoment, sowEvents } from './make-event';
import { homeEvents, mailEvents, tasks, workEvents } from './own-events';
import { colleagues } from './people';

const { ACCEPTED, DECLINED, NEEDS_ACTION } = AttendeeStatus;
const { DIRECT, TOKEN } = CalendarInviteType;

/**
 * Extends SeedMoment, so the same object can be passed on wherever sowEvents or sowCalendar wants
 * a moment.
 */
export interface SeedOptions extends SeedMoment {
  /** The signed-in user's. */
  email: string;
}

/**
 * Without the fourth element toAttendee takes DIRECT; TOKEN is named for those who came by a link.
 */
type Guest = [email: string, access: Access, status: AttendeeStatus, inviteType?: CalendarInviteType];

interface SeedCalendar {
  uid: string;
  /**
   * Laid over a copy of the default calendar: whatever is not named here keeps the value of that
   * calendar, apart from the few fields that sowCalendar resets.
   */
  members: Partial<CalendarRecord> & { title: string };
  guests?: Guest[];
  events: SeedEvent[];
}

function toAttendee([email, access, status, inviteType = DIRECT]: Guest): CalendarAttendee {
  return { user: { email, name: '' }, access, status, inviteType };
}

/** A calendar beside the person's first one. */
async function sowCalendar(
  account: Account,
  { uid, members, guests = [], events }: SeedCalendar,
  moment: SeedMoment,
): Promise<void> {
  const { calendarDb, eventToCalendarService } = account.backend;
  const first = await eventToCalendarService.getDefaultCalendarUnsafe();
  // The order of the spreads matters. The copy first loses its default marks, so that the person
  // does not end up with two default calendars; then members may override anything so far; uid and
  // attendees come last and cannot be overridden. Attendees of the first calendar stay, with the
  // guests after them.
  const calendar: CalendarRecord = {
    ...first,
    isDefault: false,
    isDefaultKey: 0,
    sortWeight: 2,
    reminders: [],
    ...members,
    uid,
    attendees: [...first.attendees, ...guests.map(toAttendee)],
  };
  // Stored before its events, because sowEvents reads the calendar back by its uid.
  await calendarDb.use('calendar').put([calendar]);
  await sowEvents(account, uid, events, moment);
}

async function sowUser(world: CalendarWorld, options: SeedOptions): Promise<Account> {
  const { email, timezone } = options;
  const { oleg, olga, darya } = colleagues;
  const user = await createPerson(world, { email, name: 'Анна Лебедева', timezone });
  await sowEvents(user, toDefaultCalendarUid(user.email), homeEvents, options);
  await sowCalendar(
    user,
    {
      uid: 'WORK',
      members: {
        title: 'Работа',
        color: '#86DE8C',
        sharingToken: { token: 'work-link', access: Access.READ },
      },
      guests: [
        [oleg.email, Access.READ, ACCEPTED],
        [olga.email, Access.WRITE, NEEDS_ACTION],
        [darya.email, Access.READ, ACCEPTED, TOKEN],
      ],
      events: workEvents,
    },
    options,
  );
  const tasksCalendar = { title: 'Задачи', color: '#FFD27D', type: CalendarType.TASKS };
  await sowCalendar(user, { uid: 'TASKS', members: tasksCalendar, events: tasks }, options);
  // The READ access here replaces the one copied from the default calendar.
  const mail = {
    title: 'События из писем',
    color: '#B3A5F0',
    type: CalendarType.ML,
    isMLCostil: true,
    access: Access.READ,
  };
  await sowCalendar(user, { uid: 'MAIL', members: mail, events: mailEvents }, options);
  const imported = {
    title: 'Расписание кружков',
    color: '#FFB3D1',
    type: CalendarType.LOCKED,
    access: Access.READ,
    sync: { URL: 'https://school.example/timetable.ics' },
  };
  await sowCalendar(user, { uid: 'IMPORTED', members: imported, events: timetable }, options);
  await subscribeToPublicCalendar(user, 'PUBLIC-HOLIDAYS-RU');
  return user;
}

/**
 * Returns Oleg's account because seedWorld looks for the event to decline in his store.
 */
async function sowColleagues(world: CalendarWorld, options: SeedOptions): Promise<Account> {
  const { email, timezone } = options;
  // The awaits inside the array run one at a time, in the order written, so all four accounts
  // exist before the first event is sown.
  const [oleg, olga, denis, darya] = [
    await createPerson(world, { ...colleagues.oleg, timezone }),
    await createPerson(world, { ...colleagues.olga, timezone }),
    await createPerson(world, { ...colleagues.denis, timezone }),
    await createPerson(world, { ...colleagues.darya, timezone }),
  ];
  await sowEvents(oleg, toDefaultCalendarUid(oleg.email), getOlegEvents(email), options);
  await sowEvents(denis, toDefaultCalendarUid(denis.email), denisEvents, options);

  const team = { title: 'Команда', color: '#F2A0A0' };
  const read: Guest = [email, Access.READ, ACCEPTED];
  await sowCalendar(oleg, { uid: 'TEAM', members: team, guests: [read], events: teamEvents }, options);
  const project = { title: 'Проект «Маяк»', color: '#8FA8FF' };
  const write: Guest = [email, Access.WRITE, ACCEPTED];
  await sowCalendar(
    olga,
    { uid: 'PROJECT', members: project, guests: [write], events: projectEvents },
    options,
  );
  const yoga = { title: 'Йога с Дарьей', color: '#C9E8A2' };
  const byLink: Guest = [email, Access.READ, ACCEPTED, TOKEN];
  await sowCalendar(darya, { uid: 'YOGA', members: yoga, guests: [byLink], events: yogaEvents }, options);
  const vacations = { title: 'Отпуска', color: '#FFD27D' };
  // Left unanswered, unlike the other three invitations to calendars; the server test accepts this
  // one by its uid.
  const offered: Guest = [email, Access.READ, NEEDS_ACTION];
  await sowCalendar(
    denis,
    { uid: 'VACATIONS', members: vacations, guests: [offered], events: holidaysEvents },
    options,
  );
  return oleg;
}

/** A few people with full calendars, laid around a day, that show every state of the calendar. */
export async function seedWorld(world: CalendarWorld, options: SeedOptions): Promise<void> {
  const user = await sowUser(world, options);
  const oleg = await sowColleagues(world, options);
  // Has to come before the decline below, which is an answer to an invitation that the user
  // already has.
  await world.deliver();

  // Found by title, so the text must stay equal to the one in getOlegEvents. If nothing matches,
  // the function ends here without an error and the event stays unanswered.
  const [declined] = await oleg.backend.eventService.eventStore.find({
    filter: ({ title }) => title === 'Субботник',
  });
  if (!declined) return;
  // The input is empty, so the title, times and the rest are not given anew. The attendee list is
  // passed whole: the user's entry gets the new status and the others go in as they were.
  await oleg.backend.eventService.updateEventInternal(
    { uri: { eventUID: declined.uid, calendarUID: declined.calendarID }, input: {} },
    {
      attendee: {
        attendees: declined.attendees.map((guest) =>
          guest.email === user.email ? { ...guest, status: DECLINED } : guest,
        ),
      },
    },
  );
  await world.deliver();
}
