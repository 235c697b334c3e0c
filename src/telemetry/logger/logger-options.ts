import type { LogEntry } from './log-entry';
import type { LogOutput } from './output';

export interface LoggerOptions {
  output?: LogOutput;
  /** Entries are kept, but not printed. */
  silent?: boolean;
  /** "DATE" stamps entries with the wall clock, any other true value with the clock of this page. */
  time?: unknown;
  /** How many children a scope keeps. */
  storeLast?: number;
  /** Printed first. */
  name?: string;
  onEntry?: (entry: LogEntry) => void;
}

/** Appends to one scope, or to whichever scope is open. */
export interface LogAdder {
  add(...values: unknown[]): LogEntry;
}
