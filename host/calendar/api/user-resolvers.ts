/*
 * Reads, changes and creates the user behind a call, and lists the holidays between two dates.
 * Reading, creating and changing all answer through the same helper, which joins the stored user
 * with the uid of the default calendar. A change runs in a fixed order: the timezone is checked,
 * the user is stored, the account and its events follow the new zone, and the default calendar is
 * switched last.
 */
import { getTimezoneOffset, isValidTimezone } from '@/foundation/dates';
import type { RootArguments, User } from '@/offline/backend';
import { findHolidays } from '../calendars/yearly-events';
import type { Account } from '../world/account';
import { createPerson } from '../world/create-person';
import type { ApiCall, ApiResolvers } from './api-call';
import { refuse } from './server-errors';

type UpdateArguments = RootArguments['updateUser'];

async function readUser({ backend }: Account): Promise<User> {
  const user = await backend.userService.getUserUnsafe();
  const { uid } = await backend.eventToCalendarService.getDefaultCalendarUnsafe();
  return { ...user, defaultCalendar: uid, options: { isBiz: false, hasZuntalAccount: true } };
}

function toTimezone(
  { timezone }: User,
  { timezone: name, regionID }: UpdateArguments['update'],
): User['timezone'] {
  if (name && !isValidTimezone(name)) throw refuse(`unknown timezone ${name}`, 'invalid');
  // The offset is the one that holds today, times 60, so 180 is stored as 10800. Without a name
  // the stored name and offset stay.
  const changed = name ? { name, offset: getTimezoneOffset(name, new Date()) * 60 } : {};
  return { ...timezone, ...changed, regionID: regionID ?? timezone.regionID };
}

async function changeDefaultCalendar({ backend }: Account, uid: string): Promise<void> {
  const { calendarService, eventToCalendarService } = backend;
  await eventToCalendarService.getWriteAccessCalendarUnsafe(uid);
  const former = await eventToCalendarService.getDefaultCalendarUnsafe();
  // Without this return the second patch below would take the flag from the calendar that had just
  // received it.
  if (former.uid === uid) return;
  await calendarService.patchCalendar(uid, [{ isDefault: true }]);
  await calendarService.patchCalendar(former.uid, [{ isDefault: false }]);
}

async function updateUser({ update }: UpdateArguments, { account, world }: ApiCall): Promise<User> {
  // Taken before the user is stored, because followZone needs both the zone from before and the
  // one after.
  const former = account.timezone;
  const user = await readUser(account);
  const { defaultCalendar, timezone: _timezone, regionID: _regionID, ...members } = update;
  // Null and undefined leave the stored value alone, while false and an empty string replace it.
  const given = Object.entries(members).filter(([, value]) => value !== null && value !== undefined);
  const timezone = toTimezone(user, update);
  await account.backend.userService.writeUser({ user: { ...user, ...Object.fromEntries(given), timezone } });
  await account.followUser();
  await world.quietly(() => account.backend.eventService.followZone(former, account.timezone));
  if (defaultCalendar) await changeDefaultCalendar(account, defaultCalendar);
  return readUser(account);
}

export const userResolvers: ApiResolvers = {
  user: (_args, { account, takeFault }) => (takeFault('no-user') ? null : readUser(account)),

  /** Somebody who is here already stays as they are. */
  createUser: async (_args, { account, world, clearFaults }) => {
    clearFaults('no-account');
    if (!(await world.findAccount(account.email))) {
      await createPerson(world, { email: account.email, tutorial: 'START_SCREEN' });
    }
    return readUser(account);
  },

  updateUser,

  holidays: ({ from, to }) => findHolidays(from, to),
};
