import type { CalendarRecord } from '@/offline/backend';
import type { Account } from '../world/account';
import type { CalendarWorld } from '../world/calendar-world';
import type { ApiResolvers } from './api-call';
import { refuse } from './server-errors';

export const publicOperations = ['PublicUser', 'PublicEvents'];

/** Among the calendars that people own: a guest's copy may carry a token that has been withdrawn. */
export async function findOwnedCalendar(
  world: CalendarWorld,
  matches: (calendar: CalendarRecord) => boolean,
): Promise<{ account: Account; calendar: CalendarRecord } | undefined> {
  for (const email of world.getEmails()) {
    const account = await world.openAccount(email);
    const calendars = await account.backend.calendarService.findCalendars();
    const calendar = calendars.find((own) => own.owner.email === email && matches(own));
    if (calendar) return { account, calendar };
  }
  return undefined;
}

async function getPublished(world: CalendarWorld, token: string) {
  const published =
    token && (await findOwnedCalendar(world, ({ publicAccessToken }) => publicAccessToken === token));
  if (!published) throw refuse('calendar was not found by token', 'not_found');
  return published;
}

/** All that a public link opens. The schema's types hold no titles, so none can be asked for. */
export const publicResolvers: ApiResolvers = {
  publicUser: async ({ token }, { world }) => (await getPublished(world, token)).calendar.owner,

  publicEvents: async ({ from, to, token }, { world }) => {
    const { account, calendar } = await getPublished(world, token);
    return account.backend.rootResolver.rootResolver.events?.({
      from,
      to,
      calendars: [calendar.uid],
      buildVirtual: true,
    });
  },
};
