import type { SqlHandler } from '../../sql';
import { quote, runSql } from './sql';

/** An event, or a calendar itself, that changed for one account. */
export interface Change {
  login: string;
  calendar: string;
  /** Absent for the calendar itself. */
  event?: string;
  /** Whose event or calendar it was or is. */
  leaders: string[];
  /** Everybody who took part before or after the change. */
  people: string[];
}

interface AccountTables {
  login: string;
  event: string;
  calendar: string;
}

const tables = [
  'CREATE TABLE IF NOT EXISTS server_clock (stamp INTEGER NOT NULL, is_quiet INTEGER NOT NULL)',
  'INSERT INTO server_clock SELECT 0, 0 WHERE NOT EXISTS (SELECT 1 FROM server_clock)',
  'UPDATE server_clock SET is_quiet = 0',
  `CREATE TABLE IF NOT EXISTS server_outbox (
    id INTEGER PRIMARY KEY, login TEXT, calendar TEXT, event TEXT, leader TEXT, people TEXT
  )`,
  // A record that is written over counts as removed, too: its former guests have to hear of it.
  'PRAGMA recursive_triggers = ON',
  // What is committed survives the end of the process; only a power cut could take the last moment.
  'PRAGMA synchronous = NORMAL',
];

const tick = `UPDATE server_clock SET stamp = max(stamp + 1, CAST(unixepoch('subsec') * 1000 AS INTEGER));`;
const stampText = '(SELECT CAST(stamp AS TEXT) FROM server_clock)';
const stampTime = `(SELECT strftime('%Y-%m-%dT%H:%M:%S', stamp / 1000, 'unixepoch') || printf('.%03dZ', stamp % 1000)
  FROM server_clock)`;

/**
 * The database itself notes every change, together with the change: however it came about, its entity tag and time
 * rise, and those whom it concerns will hear of it, even if the server is killed before it can tell them.
 */
function getTriggers({ login, event, calendar }: AccountTables): string[] {
  const note = (row: 'NEW' | 'OLD', [calendarUid, eventUid, leader, email]: string[]) => `
    INSERT INTO server_outbox (login, calendar, event, leader, people) SELECT
      ${quote(login)}, ${row}.${calendarUid}, ${eventUid ? `${row}.${eventUid}` : 'NULL'},
      json_extract(${row}.data, '${leader}'),
      (SELECT json_group_array(json_extract(value, '${email}')) FROM json_each(${row}.data, '$.attendees'))
      FROM server_clock WHERE NOT is_quiet;`;
  const eventParts = ['"calendarID"', '"uid"', '$.organizer.email', '$.email'];
  const calendarParts = ['"uid"', '', '$.owner.email', '$.user.email'];
  const tag = (uid: string) =>
    `UPDATE ${calendar} SET data = json_set(data, '$.etag', ${stampText}) WHERE "uid" = ${uid};`;

  return [
    `CREATE TRIGGER IF NOT EXISTS ${event}_stored AFTER INSERT ON ${event} BEGIN
      ${tick}
      UPDATE ${event} SET data = json_set(data, '$.updatedAt', ${stampTime}) WHERE "oid" = NEW."oid";
      ${tag('NEW."calendarID"')}
      ${note('NEW', eventParts)}
    END`,
    `CREATE TRIGGER IF NOT EXISTS ${event}_removed AFTER DELETE ON ${event} BEGIN
      ${tick}
      ${tag('OLD."calendarID"')}
      ${note('OLD', eventParts)}
    END`,
    `CREATE TRIGGER IF NOT EXISTS ${calendar}_stored AFTER INSERT ON ${calendar} BEGIN
      ${tick}
      ${tag('NEW."uid"')}
      ${note('NEW', calendarParts)}
    END`,
    `CREATE TRIGGER IF NOT EXISTS ${calendar}_removed AFTER DELETE ON ${calendar} BEGIN
      ${note('OLD', calendarParts)}
    END`,
  ];
}

function toChange(row: Record<string, unknown>): Change {
  return {
    login: String(row.login),
    calendar: String(row.calendar),
    event: row.event === null ? undefined : String(row.event),
    leaders: [String(row.leader)],
    people: JSON.parse(String(row.people)),
  };
}

/** Several changes of one thing, which has only one state by now. */
function mergeChanges(changes: readonly Change[]): Change[] {
  const merged = new Map<string, Change>();
  for (const change of changes) {
    const key = JSON.stringify([change.login, change.calendar, change.event]);
    const earlier = merged.get(key);
    merged.set(key, {
      ...change,
      leaders: [...new Set([...(earlier?.leaders ?? []), ...change.leaders])],
      people: [...new Set([...(earlier?.people ?? []), ...change.people])],
    });
  }
  return [...merged.values()];
}

/** What changed in the accounts of one server and was not passed on yet. */
export class ChangeLog {
  private readonly eventTables = new Set<string>();

  private constructor(private readonly handler: SqlHandler) {}

  static async open(handler: SqlHandler): Promise<ChangeLog> {
    for (const statement of tables) await runSql(handler, statement);
    return new ChangeLog(handler);
  }

  async watch(account: AccountTables): Promise<void> {
    for (const trigger of getTriggers(account)) await runSql(this.handler, trigger);
    this.eventTables.add(account.event);
  }

  /** Lets the work change events without a sign of it in the times of their last change. */
  async keepTimes<T>(work: () => Promise<T>): Promise<T> {
    const before = new Map<string, Record<string, unknown>[]>();
    for (const table of this.eventTables) {
      const query = `SELECT oid, json_extract(data, '$.updatedAt') AS time FROM ${table}`;
      before.set(table, await runSql(this.handler, query));
    }
    const result = await work();
    for (const [table, rows] of before) {
      const times = `(SELECT json_extract(value, '$.oid') AS oid, json_extract(value, '$.time') AS time
        FROM json_each(${quote(JSON.stringify(rows))}))`;
      await runSql(
        this.handler,
        `UPDATE ${table} SET data = json_set(data, '$.updatedAt', known.time) FROM ${times} AS known
          WHERE known.oid = ${table}.oid`,
      );
    }
    return result;
  }

  /** For changes that come from another person's and are not to be passed on again. */
  async quietly<T>(work: () => Promise<T>): Promise<T> {
    await runSql(this.handler, 'UPDATE server_clock SET is_quiet = 1');
    try {
      return await work();
    } finally {
      await runSql(this.handler, 'UPDATE server_clock SET is_quiet = 0');
    }
  }

  /** Hands the changes over until none is left; what is done with one may cause others. */
  async drain(pass: (change: Change) => Promise<void>): Promise<void> {
    for (;;) {
      const rows = await runSql(this.handler, 'SELECT * FROM server_outbox ORDER BY id');
      const last = rows[rows.length - 1];
      if (!last) return;
      for (const change of mergeChanges(rows.map(toChange))) await pass(change);
      // Not before: a change that was handed over twice does no harm, a lost one does.
      await runSql(this.handler, `DELETE FROM server_outbox WHERE id <= ${Number(last.id)}`);
    }
  }
}
