/*
 * Sets a person up in a world by writing a default calendar and the user's settings into the
 * account's own database. The account is opened first, because its normalized address goes into
 * both records, and registered last. The uid of the calendar follows from the address, so it can
 * be worked out again without a lookup.
 */
import { createHash } from 'node:crypto';
import { getTimezoneOffset } from '@/foundation/dates';
import { Access, AttendeeStatus, type CalendarRecord, CalendarType, type User } from '@/offline/backend';
import type { Account } from './account';
import type { CalendarWorld } from './calendar-world';
import { findRegionId } from './regions';

export interface Person {
  email: string;
  /** What stands before the "@" when absent. */
  name?: string;
  timezone?: string;
  tutorial?: string;
}

/**
 * The hash tells letter cases apart, so pass the normalized address: the same one gives the same
 * 12 digits each time.
 */
export function toDefaultCalendarUid(email: string): string {
  return `HOME-${createHash('sha1').update(email).digest('hex').slice(0, 12).toUpperCase()}`;
}

function toDefaultCalendar({ email, name }: Required<Pick<Person, 'email' | 'name'>>): CalendarRecord {
  const owner = { email, name };
  return {
    uid: toDefaultCalendarUid(email),
    title: 'Мой календарь',
    description: '',
    type: CalendarType.PERSONAL,
    color: '#9EDBFF',
    owner,
    attendees: [{ user: owner, access: Access.FULL, status: AttendeeStatus.ACCEPTED, inviteType: 'DIRECT' }],
    reminders: [{ type: 'push', interval: 600 }],
    access: Access.FULL,
    status: AttendeeStatus.ACCEPTED,
    isDefault: true,
    isDefaultKey: 1,
    sortWeight: 1,
    freebusyEnabled: true,
    shareReminders: false,
    receiveSharedReminders: true,
    hiddenStatus: {},
    isMLCostil: false,
    isUnsubscribable: false,
    catalogPath: '',
    etag: '',
    __createdInOffline: 0,
  };
}

/** Gives somebody an account with a calendar to start with. */
export async function createPerson(world: CalendarWorld, person: Person): Promise<Account> {
  const {
    email,
    name = email.replace(/@.*/, ''),
    timezone = 'Europe/Moscow',
    tutorial = 'COMPLETED',
  } = person;
  const account = await world.openAccount(email);
  const { calendarDb, userService } = account.backend;
  // The offset is the zone's at the moment of the call, so with summer time it depends on the day.
  const user: User = {
    email: account.email,
    name,
    workingDays: ['MO', 'TU', 'WE', 'TH', 'FR'],
    workingTime: { from: '09:00', to: '18:00' },
    timezone: {
      name: timezone,
      offset: getTimezoneOffset(timezone, new Date()) * 60,
      regionID: findRegionId(timezone),
    },
    tutorial,
    emailRemindersEnabled: true,
    notifications: {
      changeNotificationsEnabled: true,
      acceptedNotificationsEnabled: true,
      declinedNotificationsEnabled: true,
      tentativeNotificationsEnabled: true,
    },
    features: [],
    options: { isBiz: false, hasZuntalAccount: false },
    defaultCalendar: '',
  };
  await calendarDb.use('calendar').put([toDefaultCalendar({ email: account.email, name })]);
  await userService.writeUser({ user });
  // Opening the account read the user before this one was written, so name and zone have to be
  // read again.
  await account.followUser();
  // Last: half an account is none.
  await world.register(account.email);
  return account;
}
