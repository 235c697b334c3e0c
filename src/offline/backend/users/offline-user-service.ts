import type { Database, TableStore } from '@/storage/db';
import type { User } from '../api/schema.generated';
import type { CalendarTables } from '../database/calendar-db';
import { UserNotExistError } from '../errors/not-found-errors';

/** Keeps the signed-in user's record. */
export class OfflineUserService {
  private readonly store: TableStore<User>;
  private readonly login: string;

  constructor({ db, login }: { db: Database<CalendarTables>; login: string }) {
    this.store = db.use('user');
    this.login = login;
  }

  /** What only the server can answer for is not kept. */
  async writeUser({ user }: { user: User }): Promise<void> {
    const options = { hasZuntalAccount: false, isBiz: false };
    await this.store.put([{ ...user, defaultCalendar: '', features: [], options }]);
  }

  getUser(): Promise<User | undefined> {
    return this.store.get(this.login);
  }

  async getUserUnsafe(): Promise<User> {
    const user = await this.getUser();
    if (!user) throw new UserNotExistError();
    return user;
  }
}
