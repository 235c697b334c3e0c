/** A request to one of the services, as it came and as it was answered. */
interface RequestEntry {
  kind: 'request';
  at: number;
  method: string;
  path: string;
  /** The GraphQL operation, else the path. */
  name: string;
  variables?: unknown;
  /** Without cookies and tokens. */
  headers: Record<string, string>;
  /** 0 when the connection was dropped. */
  status: number;
  answer?: unknown;
  tookMs: number;
}

/** A message over the native bridge; `out` goes from the page to the host. */
interface MessageEntry {
  kind: 'message';
  at: number;
  view: string;
  direction: 'out' | 'in';
  name: string;
  args: unknown[];
}

/** One statistic out of a batch. */
export interface StatisticEntry {
  kind: 'statistic';
  at: number;
  name: string;
  fields: Record<string, unknown>;
}

/** One error out of a crash report. */
export interface CrashEntry {
  kind: 'crash';
  at: number;
  /** "CRASH" for what nobody caught, "NON_FATAL" for what the page reported. */
  type: string;
  issueKey?: string;
  stack: string;
  /** Texts such as "name=value". */
  tags: string[];
  /** What the page logged before. */
  log: string[];
  properties: Record<string, unknown>;
}

/** What the page said of itself when it closed, or at its first crash. */
export interface SessionEntry {
  kind: 'session';
  at: number;
  id: string;
  /** "BLANK" or "CRASH". */
  status: string;
  versionName: string;
}

export type JournalEntry = RequestEntry | MessageEntry | StatisticEntry | CrashEntry | SessionEntry;

/** The oldest entries make room: a phone may stay open for days. */
const keptEntries = 5000;

export class Journal {
  private entries: JournalEntry[] = [];

  add(entry: JournalEntry): void {
    this.entries.push(entry);
    if (this.entries.length > keptEntries * 1.1) this.entries = this.entries.slice(-keptEntries);
  }

  list<K extends JournalEntry['kind']>(kind: K): Extract<JournalEntry, { kind: K }>[] {
    return this.entries.filter((entry): entry is Extract<JournalEntry, { kind: K }> => entry.kind === kind);
  }

  clear(): void {
    this.entries = [];
  }
}
