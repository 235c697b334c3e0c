import { GraphQLError } from 'graphql';
import { TableSchema } from '@/storage/db';
import type { Calendar, Holiday, User } from '../api/schema.generated';
import type { EventRecord } from '../events/event-record';
import { defineOfflineDatabase } from './define-offline-database';

export interface CalendarRecord extends Calendar {
  /** 1 for the default calendar; an index holds no booleans. */
  isDefaultKey: 0 | 1;
  /** 1 until the server has sent the calendar back. */
  __createdInOffline: 0 | 1;
}

export interface HolidayRecord extends Holiday {
  ts: number;
}

/** The entity tag that a calendar had when its events were last fetched. */
export interface CaldavCalendarRecord {
  uid: string;
  etag: string;
}

export interface NoteRecord {
  id: string;
  data: object;
}

export interface CalendarTables {
  /** What is known of this copy itself. */
  note: NoteRecord;
  user: User;
  calendar: CalendarRecord;
  event: EventRecord;
  holiday: HolidayRecord;
  calDAVCalendar: CaldavCalendarRecord;
}

const eventSchema = TableSchema.describe<EventRecord>()
  .setPrimaryKey('oid')
  .setIndexes({
    chainIndex: { keyPath: ['uid', 'calendarID'] },
    shidIndex: { keyPath: 'shid' },
    calendarIndex: { keyPath: 'calendarID' },
    findEventsIndexFrom: { keyPath: ['recurrenceKind', 'fromTs'] },
    spanIndex: { keyPath: ['recurrenceKind', 'spanClass', 'fromTs'] },
    replacedOccurrenceIndex: { keyPath: ['recurrenceKind', 'recurrenceIdTs'] },
    overridesIndex: { keyPath: ['uid', 'calendarID', 'recurrenceKind'] },
    statusIndex: { keyPath: ['status', 'recurrenceKind', 'fromTs'] },
  })
  .setDtypes({
    oid: 'TEXT',
    uid: 'TEXT',
    shid: 'TEXT',
    calendarID: 'TEXT',
    recurrenceKind: 'TEXT',
    fromTs: 'INTEGER',
    spanClass: 'INTEGER',
    recurrenceIdTs: 'INTEGER',
    status: 'TEXT',
  });

export const openCalendarDb = defineOfflineDatabase<CalendarTables>({
  name: 'calendar',
  version: 13,
  isCopy: true,
  schema: {
    note: TableSchema.describe<NoteRecord>().setPrimaryKey('id').setDtypes({ id: 'TEXT' }),
    user: TableSchema.describe<User>().setPrimaryKey('email').setDtypes({ email: 'TEXT' }),
    calendar: TableSchema.describe<CalendarRecord>()
      .setPrimaryKey('uid')
      .setIndexes({ statusIndex: { keyPath: 'status' }, isDefaultIndex: { keyPath: 'isDefaultKey' } })
      .setDtypes({ uid: 'TEXT', status: 'TEXT', isDefaultKey: 'INTEGER' }),
    event: eventSchema,
    holiday: TableSchema.describe<HolidayRecord>()
      .setPrimaryKey('date')
      .setIndexes({ tsIndex: { keyPath: 'ts' } })
      .setDtypes({ ts: 'INTEGER', date: 'TEXT' }),
    calDAVCalendar: TableSchema.describe<CaldavCalendarRecord>()
      .setPrimaryKey('uid')
      .setDtypes({ uid: 'TEXT' }),
  },
  // A service's refusal thrown inside a store call is for the client, not a fault of the database.
  onDatabaseError: (error) => {
    throw error.cause instanceof GraphQLError ? error.cause : error;
  },
});
