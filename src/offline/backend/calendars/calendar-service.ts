import { partition } from 'es-toolkit';
import type { Database, TableStore } from '@/storage/db';
import { AttendeeStatus, CalendarReaction } from '../api/enums';
import type {
  CalendarAttendeeInput,
  CalendarInput,
  ReactCalendarWithStatusInput,
  UpdateCalendarInput,
} from '../api/schema.generated';
import type { OfflineConfigService } from '../config/offline-config-service';
import type { CalendarRecord, CalendarTables } from '../database/calendar-db';
import { applyPatch } from '../merge/apply-patch';
import { removeUndefinedDeep } from '../merge/remove-undefined-deep';
import type { OfflineUserService } from '../users/offline-user-service';
import {
  appendCalendarAttendeePatch,
  calendarReactionPatch,
  deleteCalendarAttendeePatch,
  updateCalendarAttendeePatch,
} from './calendar-attendee-patches';
import type { EventToCalendarService } from './event-to-calendar-service';
import { newCalendar } from './new-calendar';
import { type ServerCalendar, serverCalendarToRecord, toDefaultKey } from './server-calendar-to-record';

export interface CalendarServiceInit {
  configService: OfflineConfigService;
  db: Database<CalendarTables>;
  eventToCalendarService: EventToCalendarService;
  userService: OfflineUserService;
}

interface CalendarChange<Input> {
  uid: string;
  input: Input;
}

/** A function, or members to merge into the calendar; their lists take the place of its own. */
type CalendarPatch = ((calendar: CalendarRecord) => CalendarRecord) | object;

/** The changed calendar, or nothing when there is none with that uid. */
type ChangedCalendar = Promise<CalendarRecord | undefined>;

export interface WriteCalendarsOptions {
  calendars: readonly ServerCalendar[];
  /** Also removes what was created offline: by now the server would have sent it. */
  deleteCreatedInOffline?: boolean;
  /** Calendars that stay as they are stored, or gone. */
  keptUids?: readonly string[];
}

const REACTION_STATUSES: Readonly<Record<string, AttendeeStatus | undefined>> = {
  [CalendarReaction.ACCEPT]: AttendeeStatus.ACCEPTED,
  [CalendarReaction.DECLINE]: AttendeeStatus.DECLINED,
};

/** Null clears what a calendar can do without. Elsewhere it counts as left out: no list could show the calendar. */
function toMembers({ reminders, sharingToken, ...input }: UpdateCalendarInput): object {
  const given = Object.entries(input).filter(([, value]) => value !== null);
  return removeUndefinedDeep({ ...Object.fromEntries(given), reminders, sharingToken });
}

/** The calendars of one login. */
export class CalendarService {
  private readonly store: TableStore<CalendarRecord>;

  constructor(private readonly init: CalendarServiceInit) {
    this.store = init.db.use('calendar');
  }

  /** All calendars, or those whose status is one of the given ones. */
  async findCalendars(
    filter: { allowedStatuses?: readonly AttendeeStatus[] } = {},
  ): Promise<CalendarRecord[]> {
    const { allowedStatuses } = filter;
    if (!allowedStatuses) return this.store.find();
    const groups = await Promise.all(
      allowedStatuses.map((status) => this.store.find({ index: 'statusIndex', keys: [status] })),
    );
    return groups.flat();
  }

  findCalendar({ uid }: { uid: string }): Promise<CalendarRecord | undefined> {
    return this.init.eventToCalendarService.findCalendar({ uid });
  }

  async createCalendar({ input }: { input: CalendarInput }): Promise<CalendarRecord> {
    const [user, { CALENDAR_DEFAULT_COLOR }] = await Promise.all([
      this.init.userService.getUserUnsafe(),
      this.init.configService.getCalendarDeps(),
    ]);
    // Made before, though it seemed to fail: the server has it, and a sync has brought it here.
    const existing = await this.findCalendar({ uid: input.uid });
    if (existing) return existing;
    const calendar = newCalendar(input, user, CALENDAR_DEFAULT_COLOR);
    await this.store.add([calendar]);
    return calendar;
  }

  updateCalendar({ uid, input }: CalendarChange<UpdateCalendarInput>): ChangedCalendar {
    return this.patchCalendar(uid, [toMembers(input)]);
  }

  appendCalendarAttendee({ uid, input }: CalendarChange<CalendarAttendeeInput>): ChangedCalendar {
    return this.patchCalendar(uid, [appendCalendarAttendeePatch(input)]);
  }

  updateCalendarAttendee({ uid, input }: CalendarChange<CalendarAttendeeInput>): ChangedCalendar {
    return this.patchCalendar(uid, [updateCalendarAttendeePatch(input)]);
  }

  /** The input is an e-mail. */
  deleteCalendarAttendee({ uid, input }: CalendarChange<string>): ChangedCalendar {
    return this.patchCalendar(uid, [deleteCalendarAttendeePatch(input)]);
  }

  /** A declined calendar goes with all its events; the answer still shows it. */
  async reactCalendar({ input }: { input: ReactCalendarWithStatusInput }): ChangedCalendar {
    const { uid } = input;
    const { email } = await this.init.userService.getUserUnsafe();
    const status = REACTION_STATUSES[input.status];
    if (!status) return undefined;
    const calendar = await this.patchCalendar(uid, [calendarReactionPatch(email, status)]);
    if (status === AttendeeStatus.DECLINED) await this.deleteCalendar({ uid });
    return calendar;
  }

  deleteCalendar({ uid }: { uid: string }): Promise<void> {
    return this.deleteCalendars({ uids: [uid] });
  }

  async deleteCalendars({ uids }: { uids: readonly string[] }): Promise<void> {
    await Promise.all([
      this.store.purge({ keys: uids }),
      this.init.eventToCalendarService.deleteEventsFromCalendars({ calendars: uids }),
    ]);
  }

  /** Takes over the server's list of calendars. */
  async writeCalendars({
    calendars: answered,
    deleteCreatedInOffline = false,
    keptUids = [],
  }: WriteCalendarsOptions) {
    const calendars = answered.filter(({ uid }) => !keptUids.includes(uid));
    const sent = new Set([...keptUids, ...calendars.map(({ uid }) => uid)]);
    const isStale = ({ uid, __createdInOffline }: CalendarRecord) =>
      !sent.has(uid) && (deleteCreatedInOffline || __createdInOffline === 0);
    const stored = await this.store.find();
    const deleted = stored.filter(isStale);
    const uids = deleted.map(({ uid }) => uid);
    // Events first: without their calendar nobody would ever look for them again.
    await this.init.eventToCalendarService.deleteEventsFromCalendars({ calendars: uids });
    await this.store.purge({ keys: uids });
    const records = calendars.map(serverCalendarToRecord);
    await this.store.put(records);
    const [updated, added] = partition(records, ({ uid }) => stored.some((known) => known.uid === uid));
    return { deleted, added, updated };
  }

  async patchCalendar(uid: string, patches: readonly CalendarPatch[]): ChangedCalendar {
    const [calendar] = await this.store.update({
      keys: [uid],
      mutate: (stored) => {
        const patched = patches.reduce(applyPatch, stored);
        return { ...patched, isDefaultKey: toDefaultKey(patched) };
      },
    });
    return calendar;
  }
}
