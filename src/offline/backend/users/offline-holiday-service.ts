/*
 * Stores holidays with a computed timestamp and finds them again by interval, earliest first.
 */
import type { Database, TableStore } from '@/storage/db';
import type { Holiday } from '../api/schema.generated';
import type { CalendarTables, HolidayRecord } from '../database/calendar-db';
import { type Instant, toEpochMs } from '../dates/zoned-dates';

/** Keeps the holidays of the user's country. */
export class OfflineHolidayService {
  private readonly store: TableStore<HolidayRecord>;

  constructor({ db }: { db: Database<CalendarTables> }) {
    this.store = db.use('holiday');
  }

  async writeHolidays({ holidays }: { holidays: readonly Holiday[] }): Promise<void> {
    // `ts` is derived from `date` with the same function that turns the interval's ends into
    // numbers in `findHolidays`; the two must stay alike, or the range would miss days.
    await this.store.put(holidays.map((holiday) => ({ ...holiday, ts: toEpochMs(holiday.date) })));
  }

  /** Both days included. */
  findHolidays({ interval }: { interval: { from: Instant; to: Instant } }): Promise<HolidayRecord[]> {
    return this.store.find({
      index: 'tsIndex',
      range: ({ bound }) => bound(toEpochMs(interval.from), toEpochMs(interval.to)),
      orderBy: 'asc',
    });
  }
}
