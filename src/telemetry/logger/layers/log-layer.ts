import type { LogEntry } from '../log-entry';

/** The levels that leave the page. */
export type AppLogLevel = 'info' | 'debug' | 'warn' | 'error';

export const LEVEL_TAGS: Record<AppLogLevel, string> = {
  info: '[I]',
  debug: '[D]',
  warn: '[W]',
  error: '[E]',
};

/** A line without secrets, as it may leave the page. */
export interface CleanedLine {
  entry: LogEntry;
  /** With every prefix. */
  msg: string;
  /** The detail as JSON text. */
  details?: string;
}

export interface LayerRecord {
  level: AppLogLevel;
  /** Message and detail as they were logged: the detail may hold secrets. */
  msg: string;
  detail: unknown;
  /** When the line was logged. */
  ts: number;
  plexo: CleanedLine;
}

/** Somewhere that lines go to. */
export interface LogLayer {
  /**
   * Whether lines of that level are wanted, as far as it is known. A line that no layer wants is neither kept nor
   * cleaned.
   */
  takes?(level: AppLogLevel): boolean;
  apply(record: LayerRecord): Promise<void>;
}
