import type { CoreLoggerRule } from '@/foundation/page';
/** What rules and reporters get to know of an error. */
export interface ErrorInfo {
  /** Address of the page when the error was seen. */
  url: string;
  name: string;
  message: string;
  /** Address of the script, and the place in it. */
  source: string;
  line: number;
  col: number;
  /** Equal errors of the same key are reported once. */
  uniq?: string | boolean;
  stack: string;
  /** What the reporting code attached, and what the logger adds to every error. */
  detail?: unknown;
  meta?: Record<string, unknown>;
}

type ErrorRuleTest = boolean | string | ((info: ErrorInfo) => unknown) | Record<string, unknown>;

/** How an error is sorted, counted and logged. */
export interface ErrorRule extends CoreLoggerRule {
  test?: ErrorRuleTest;
}

export type ErrorReporter = (info: ErrorInfo, rule: ErrorRule) => void;
