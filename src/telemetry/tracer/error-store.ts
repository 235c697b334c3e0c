export interface TracerErrorRecord {
  /** "CRASH" for what nobody caught, "NON_FATAL" for what somebody reported. */
  type: string;
  error: Error;
  /** "manual", or the page's event that told of the error. */
  errorEventType: string;
  issueKey?: string;
  keys: Record<string, unknown>;
  timestamp: number;
  /** What was logged before. */
  log?: string;
  /** The frames alone. */
  errorStack: string;
  userId?: unknown;
  module?: string;
  versionName?: string;
  versionCode?: number;
}

export const CRASH = 'CRASH';

/** Each carries its log, and a phone may be without a network for days. */
const MAX_RECORDS = 200;

/** Errors that wait for their upload, and what is said about all of them. */
export class TracerErrorStore {
  userId: unknown;
  module: string | undefined;
  private keys: Record<string, unknown> = {};
  private records: TracerErrorRecord[] = [];
  private crashCount = 0;

  /** The filter drops crashes that are none of ours. */
  constructor(private readonly filterError: (error: Error) => boolean) {}

  /** Gives false for a crash that was dropped. */
  add(record: TracerErrorRecord): boolean {
    if (record.type === CRASH) {
      if (this.filterError(record.error) === false) return false;
      this.crashCount += 1;
    }
    this.records.push(record);
    if (this.records.length > MAX_RECORDS) this.records.shift();
    return true;
  }

  /** Takes the oldest out. */
  dequeue(count = 1): TracerErrorRecord[] {
    return this.records.splice(0, count);
  }

  withCrashes(): boolean {
    return this.crashCount > 0;
  }

  getData(): readonly TracerErrorRecord[] {
    return this.records;
  }

  getKeys(): Record<string, unknown> {
    return this.keys;
  }

  setKeys(keys: Record<string, unknown>): void {
    this.keys = { ...this.keys, ...keys };
  }

  removeKeys(names: readonly string[]): void {
    this.keys = Object.fromEntries(Object.entries(this.keys).filter(([name]) => !names.includes(name)));
  }
}
