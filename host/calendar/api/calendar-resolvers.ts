/*
 * Answers the calendar fields of the API: reading, creating, changing, sharing and importing
 * calendars. Most resolvers check something first, such as ownership or whether the calendar is
 * the default one, and then hand the work to the account's calendarService or to the backend's own
 * resolver. Checks throw through refuse, so they have to be awaited before the first change. What
 * is only partly done goes to the call's partialErrors instead, and the calendar is still
 * returned.
 */
import { randomUUID } from 'node:crypto';
import { GraphQLError, type GraphQLResolveInfo } from 'graphql';
import {
  Access,
  CalendarInviteType,
  type CalendarRecord,
  CalendarType,
  type RootArguments,
} from '@/offline/backend';
import { fetchRemoteCalendar } from '../calendars/fetch-remote-calendar';
import { publicCalendars } from '../calendars/public-calendars';
import { storeEvents } from '../calendars/store-events';
import { subscribeToPublicCalendar } from '../calendars/subscribe-to-public-calendar';
import type { Account } from '../world/account';
import { normalizeEmail } from '../world/normalize-email';
import type { ApiCall, ApiResolvers } from './api-call';
import { refuse } from './server-errors';

function getCalendar({ backend }: Account, uid: string): Promise<CalendarRecord> {
  return backend.eventToCalendarService.getCalendarUnsafe(uid);
}

/** Who else has a calendar is its owner's business. */
async function getOwnCalendar(account: Account, uid: string): Promise<CalendarRecord> {
  // Throws for anybody but the owner, so callers may also await it as a check alone and drop the
  // calendar.
  const calendar = await getCalendar(account, uid);
  if (calendar.owner.email !== account.email) throw refuse('no_access', 'forbidden');
  return calendar;
}

/** A change of somebody's access that only the owner may make, as the product's backend makes it. */
function forOwner<F extends 'changeCalendarAttendee' | 'deleteCalendarAttendee'>(field: F) {
  return async (args: RootArguments[F], { account }: ApiCall) => {
    // Awaited before the backend is asked, so a refusal leaves the attendees as they were.
    await getOwnCalendar(account, args.uid);
    return account.backend.rootResolver.rootResolver[field]?.(args);
  };
}

/** People without this calendar cannot be invited to one: the others are, and the answer tells of the rest. */
async function createCalendar(
  { calendar }: RootArguments['createCalendar'],
  { account, world, partialErrors }: ApiCall,
  { path }: GraphQLResolveInfo,
): Promise<CalendarRecord> {
  // A repeated request gets the calendar that is there, and the rest of its input is ignored.
  const existing = await account.backend.calendarService.findCalendar({ uid: calendar.uid });
  if (existing) return existing;
  const invited = (calendar.attendees ?? []).map(({ email, access }) => ({
    email: normalizeEmail(email),
    access,
  }));
  const known = await Promise.all(invited.map(({ email }) => world.findAccount(email)));
  // Both lists have the same order, so the position links them. Of three invited with the second
  // unknown, known is [account, undefined, account]; two attendees stay, and 2 < 3 reports the
  // partial error.
  const attendees = invited.filter((_attendee, position) => known[position]);
  if (attendees.length < invited.length) {
    partialErrors.push(
      new GraphQLError('partial update of attendees', { path: [path.key], extensions: { type: 'partial' } }),
    );
  }
  // The filtered list with normalized addresses replaces the one in the input.
  return account.backend.calendarService.createCalendar({ input: { ...calendar, attendees } });
}

async function checkIsNew({ backend }: Account, url: string): Promise<void> {
  const calendars = await backend.calendarService.findCalendars();
  // The link is compared as text, so another spelling of the same address counts as new.
  if (calendars.some(({ sync }) => sync?.URL === url)) {
    throw refuse('external_calendar already exists', 'invalid');
  }
}

async function createSyncedCalendar(
  { sync: { URL: url }, calendar }: RootArguments['createSyncedCalendar'],
  { account, partialErrors }: ApiCall,
): Promise<CalendarRecord> {
  const { calendarService } = account.backend;
  // A calendar with this uid is returned without fetching anything. That is why a failed import
  // below has to remove what it created: a second try would stop here.
  const existing = await calendarService.findCalendar({ uid: calendar.uid });
  if (existing) return existing;
  await checkIsNew(account, url);
  // Fetched before anything is created, so a link that cannot be read leaves no calendar behind.
  const { events, skippedCount } = await fetchRemoteCalendar(url, account.timezone);
  const created = await calendarService.createCalendar({
    input: { ...calendar, calendarType: CalendarType.LOCKED },
  });
  // Access and link are set in a separate patch after creation, and before the events are stored.
  const locked = { access: Access.READ, sync: { URL: url } };
  const imported = await calendarService.patchCalendar(created.uid, [locked]);
  try {
    await storeEvents(account, created.uid, events);
  } catch (error) {
    // Who tries again is to get the events, not the empty calendar.
    await calendarService.deleteCalendar({ uid: created.uid });
    // The caller gets the error of the failed storing, once the calendar has been removed.
    throw error;
  }
  // Unreadable events do not stop the import: the others are stored, and the number of the rest
  // goes out beside the calendar.
  if (skippedCount > 0) partialErrors.push(refuse(`${skippedCount} events cannot be read`, 'invalid'));
  return imported ?? created;
}

/** Without its link a calendar is also lost to those who came by it. */
function withdrawLink(calendar: CalendarRecord): CalendarRecord {
  // Works on the record that patchCalendar hands over, so the token and the attendees who came by
  // it go in the same patch.
  const attendees = calendar.attendees.filter(({ inviteType }) => inviteType !== CalendarInviteType.TOKEN);
  return { ...calendar, sharingToken: null, attendees };
}

export const calendarResolvers: ApiResolvers = {
  calendar: ({ uid }, { account }) => getCalendar(account, uid),
  createCalendar,
  createSyncedCalendar,

  updateCalendar: async (args, { account }) => {
    const { calendarService, rootResolver } = account.backend;
    if (args.calendar.sharingToken?.token !== '') return rootResolver.rootResolver.updateCalendar?.(args);
    // This branch goes around the backend's own resolver, so ownership is checked here.
    await getOwnCalendar(account, args.uid);
    await calendarService.patchCalendar(args.uid, [withdrawLink]);
    // The patch above has dealt with the token, so it is taken out before the remaining input is
    // stored.
    const { sharingToken: _withdrawn, ...input } = args.calendar;
    return calendarService.updateCalendar({ uid: args.uid, input });
  },

  /** To decline a calendar is to lose it, and one's own is no invitation. */
  reactCalendar: async (args, { account }) => {
    const { calendarService, rootResolver } = account.backend;
    const calendar = await calendarService.findCalendar({ uid: args.input.uid });
    // A calendar that is not found passes this check and is left to the backend to answer.
    if (calendar?.owner.email === account.email) throw refuse('forbidden due to own calendar', 'forbidden');
    return rootResolver.rootResolver.reactCalendar?.(args);
  },

  deleteCalendar: async ({ uid }, { account }) => {
    const calendar = await account.backend.calendarService.findCalendar({ uid });
    if (calendar?.isDefault) throw refuse('forbidden due to default calendar', 'forbidden');
    await account.backend.calendarService.deleteCalendar({ uid });
    return true;
  },

  appendCalendarAttendee: async ({ uid, attendee }, { account, world }) => {
    // The owner is checked before the guest is looked up, so nobody else learns from the answer
    // who has an account.
    await getOwnCalendar(account, uid);
    const email = normalizeEmail(attendee.email);
    // The screens compare this text, blank included, and find the person by the field's name.
    if (!(await world.findAccount(email))) throw refuse('attendee was not found by value ', 'not_found');
    const input = { email, access: attendee.access };
    // The field answers with the list of attendees, not with the calendar.
    return (await account.backend.calendarService.appendCalendarAttendee({ uid, input }))?.attendees;
  },
  changeCalendarAttendee: forOwner('changeCalendarAttendee'),
  deleteCalendarAttendee: forOwner('deleteCalendarAttendee'),

  // A rehearsal of createSyncedCalendar: it makes the same check for a known link and the same
  // fetch, but stores nothing. Failure shows as an error, never as false.
  checkValidityForExternalCalendarURL: async ({ url }, { account }) => {
    await checkIsNew(account, url);
    await fetchRemoteCalendar(url, account.timezone);
    return true;
  },

  // The list is filtered before it is numbered, so weights have no gaps. If the second of three
  // calendars is not recommended, the third has weight 2 in the short list and 3 in the extended
  // one. A path of a and b becomes "a|b".
  publicCalendars: ({ extendedList }) =>
    publicCalendars
      .filter(({ isRecommended }) => extendedList || isRecommended)
      .map(({ path, ...calendar }, position) => ({
        ...calendar,
        catalogPath: path.join('|'),
        sortWeight: position + 1,
      })),

  subscribeToPublicCalendar: ({ uid }, { account }) => subscribeToPublicCalendar(account, uid),

  createPublicToken: async ({ uid }, { account }) => {
    const { publicAccessToken } = await getOwnCalendar(account, uid);
    // An existing token is kept, so links that were already given out go on working when somebody
    // asks again.
    const token = publicAccessToken || randomUUID();
    await account.backend.calendarService.patchCalendar(uid, [{ publicAccessToken: token }]);
    return { token };
  },

  deletePublicToken: async ({ uid }, { account }) => {
    await getOwnCalendar(account, uid);
    // With the token gone, the next createPublicToken makes a new one, and the former link does
    // not come back.
    await account.backend.calendarService.patchCalendar(uid, [{ publicAccessToken: null }]);
    return true;
  },
};
