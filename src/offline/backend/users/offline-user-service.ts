/*
 * Stores the user's record and reads it back by login, either as undefined or as an error when
 * there is none.
 */
import type { Database, TableStore } from '@/storage/db';
import type { User } from '../api/schema.generated';
import type { CalendarTables } from '../database/calendar-db';
import { UserNotExistError } from '../errors/not-found-errors';

/** Keeps the signed-in user's record. */
export class OfflineUserService {
  private readonly store: TableStore<User>;

  constructor(private readonly init: { db: Database<CalendarTables>; login: string }) {
    this.store = init.db.use('user');
  }

  /** What only the server can answer for is not kept. */
  async writeUser({ user }: { user: User }): Promise<void> {
    const options = { hasZuntalAccount: false, isBiz: false };
    // The fixed values come after the spread, so they win over whatever the given user has in
    // these members.
    await this.store.put([{ ...user, defaultCalendar: '', features: [], options }]);
  }

  getUser(): Promise<User | undefined> {
    return this.store.get(this.init.login);
  }

  /**
   * For callers that cannot go on without a user.
   */
  async getUserUnsafe(): Promise<User> {
    const user = await this.getUser();
    if (!user) throw new UserNotExistError();
    return user;
  }
}
