import type { SqlBridge } from '@/storage/db';
import { createSqlHandler, type SqlHandler } from '../../sql';
import { deliverChange } from '../delivery/deliver-change';
import { Account } from './account';
import { ChangeLog } from './change-log';
import { normalizeEmail } from './normalize-email';
import { quote, runSql } from './sql';

/** How many answers are kept for callers who did not get theirs. */
const MAX_ANSWERS = 200;

/**
 * The calendar server's people and all that they keep. Each session of the stand-in has a world of its own, in one
 * database file.
 */
export class CalendarWorld {
  private readonly accounts = new Map<string, Promise<Account>>();
  private readonly emails: Set<string>;
  private lastChange: Promise<unknown> = Promise.resolve();
  private readonly answers = new Map<string, Promise<unknown>>();
  /** One for all accounts: databases of one bridge share what they know of the file. */
  private readonly bridge: SqlBridge = {
    send: (type, payload) => this.handler.handle(type, payload),
  };

  private constructor(
    private readonly handler: SqlHandler,
    private readonly changes: ChangeLog,
    emails: readonly string[],
  ) {
    this.emails = new Set(emails);
  }

  static async open(directory: string): Promise<CalendarWorld> {
    const handler = createSqlHandler({ directory });
    const changes = await ChangeLog.open(handler);
    await runSql(handler, 'CREATE TABLE IF NOT EXISTS server_account (email TEXT PRIMARY KEY)');
    const rows = await runSql(handler, 'SELECT email FROM server_account');
    return new CalendarWorld(
      handler,
      changes,
      rows.map(({ email }) => String(email)),
    );
  }

  /** Whether the seed has come up, in the form that the databases have now: another form empties them. */
  async isComplete(): Promise<boolean> {
    const [row] = await runSql(this.handler, 'PRAGMA user_version');
    return row?.user_version === this.getLayoutVersion();
  }

  async markComplete(): Promise<void> {
    await runSql(this.handler, `PRAGMA user_version = ${this.getLayoutVersion()}`);
  }

  getEmails(): string[] {
    return [...this.emails];
  }

  /** Nothing for people who do not use this calendar. */
  async findAccount(email: string): Promise<Account | undefined> {
    const key = normalizeEmail(email);
    return this.emails.has(key) ? this.openAccount(key) : undefined;
  }

  /** Also for somebody who has none yet; they are known once they are registered. */
  openAccount(email: string): Promise<Account> {
    const key = normalizeEmail(email);
    const account = this.accounts.get(key) ?? this.createAccount(key);
    this.accounts.set(key, account);
    return account;
  }

  async register(email: string): Promise<void> {
    const key = normalizeEmail(email);
    await runSql(this.handler, `INSERT OR IGNORE INTO server_account VALUES (${quote(key)})`);
    this.emails.add(key);
  }

  /**
   * Runs changes one after the other, each with all that follows from it for other people. One that is asked for again
   * under its id, since its answer was lost, is answered again and not made again.
   */
  change<T>(work: () => Promise<T>, id?: string): Promise<T> {
    // Under one id there is one request, so this is the answer that the caller expects.
    const known = id ? (this.answers.get(id) as Promise<T> | undefined) : undefined;
    if (known) return known;
    const run = async () => {
      try {
        return await work();
      } finally {
        await this.deliver();
      }
    };
    const changed = this.lastChange.then(run, run);
    this.lastChange = changed;
    if (id) this.keepAnswer(id, changed);
    return changed;
  }

  /** Tells those whom the changes so far concern. */
  async deliver(): Promise<void> {
    await this.changes.drain(async (change) => {
      try {
        await deliverChange(this, change);
      } catch (error) {
        console.error('A change did not reach the others', change, error);
      }
    });
  }

  quietly<T>(work: () => Promise<T>): Promise<T> {
    return this.changes.quietly(work);
  }

  keepTimes<T>(work: () => Promise<T>): Promise<T> {
    return this.changes.keepTimes(work);
  }

  async close(): Promise<void> {
    await this.lastChange.catch(() => undefined);
    this.handler.close();
  }

  private getLayoutVersion(): number {
    return new Account('nobody', this.bridge).backend.calendarDb.version;
  }

  private keepAnswer(id: string, answer: Promise<unknown>): void {
    this.answers.set(id, answer);
    const [oldest] = this.answers.keys();
    if (this.answers.size > MAX_ANSWERS && oldest) this.answers.delete(oldest);
  }

  private async createAccount(email: string): Promise<Account> {
    const account = new Account(email, this.bridge);
    const { calendarDb } = account.backend;
    await calendarDb.open();
    await this.changes.watch({
      login: email,
      event: calendarDb.transformedTableName('event'),
      calendar: calendarDb.transformedTableName('calendar'),
    });
    await account.prepare();
    return account;
  }
}
