import { parse } from 'graphql';
import { CalendarType } from '../api/enums';
import type { PublicUser } from '../api/schema.generated';
import { OfflineBackend } from '../offline-backend';
import { BOSS, makeCalendar, openCalendar, silentLogger } from './open-calendar';

/**
 * A backend of its own for each call: "home" (the default calendar) and "work" are the user's, "team" is the boss's
 * and shared with the user, in "read" nothing can be changed.
 */
export async function openBackend({ timeZone = 'Europe/Moscow' } = {}) {
  const { configService } = await openCalendar({ timeZone });
  const backend = new OfflineBackend({ configService, loggerSpace: { scope: () => silentLogger } });
  const owner: PublicUser = { email: backend.login, name: 'Me' };
  await backend.calendarDb
    .use('calendar')
    .put([
      makeCalendar('home', { owner, isDefault: true, isDefaultKey: 1 }),
      makeCalendar('work', { owner, reminders: [] }),
      makeCalendar('team', { type: CalendarType.SHARED, owner: { email: BOSS, name: 'Boss' } }),
    ]);
  await backend.userService.writeUser({
    user: {
      email: backend.login,
      name: 'Me',
      workingDays: [],
      workingTime: { from: '09:00', to: '18:00' },
      timezone: { name: timeZone, offset: 10_800, regionID: 0 },
      tutorial: 'COMPLETED',
      features: ['one'],
      options: { isBiz: true, hasZuntalAccount: true },
      defaultCalendar: 'home',
    },
  });

  /** Runs an operation written as text; answers its data, or throws its first error. */
  async function ask(text: string, variables?: object): Promise<Record<string, unknown>> {
    const { data, errors } = await backend.operations.executeOperation({ query: parse(text), variables });
    if (errors?.[0]) throw errors[0];
    // Out of the executor come records without a prototype.
    return JSON.parse(JSON.stringify(data));
  }
  return { backend, ask, email: backend.login };
}
