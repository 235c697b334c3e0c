import { isString } from '@/foundation/guards';
import type { ErrorRule } from './error-info';
import { parseStack } from './stack-frames';

/** What the logger keeps on an error object. */
interface ErrorNotes {
  detail?: unknown;
  /** How to sort it, when the reporting code knows. */
  rule?: ErrorRule;
  meta?: Record<string, unknown>;
  /** Equal ones are reported once; true stands for the stack. */
  uniq?: boolean | string;
  /** Innermost calls that do not belong to the error. */
  stackOffset?: number;
  source?: string;
  line?: number;
  col?: number;
}

export type ReportedError = Error &
  ErrorNotes & {
    /** As some browsers tell the place. */
    fileName?: string;
    lineNumber?: number;
    columnNumber?: number;
  };

export type ErrorPlace = Pick<ReportedError, 'source' | 'line' | 'col'>;

/** Name of errors that stand for a rejection with something else. */
export const REJECTION_NAME = 'UhRej';

/** A frozen error stays as it is, and its report goes without these. */
export function addNotes(error: ReportedError, notes: ErrorNotes): void {
  for (const [name, value] of Object.entries(notes)) Reflect.set(error, name, value);
}

/** Finds out where the error happened, and notes it on the error. */
export function locateError(error: ReportedError, given: ErrorPlace): ErrorPlace {
  if (error.name === REJECTION_NAME) return given;
  const { name, message, stack, stackOffset = 0 } = error;
  const place = {
    source: error.fileName || given.source,
    line: error.lineNumber || given.line || error.line || 0,
    col: error.columnNumber || given.col || error.col || 0,
  };
  if (isString(stack) && (stackOffset || !place.line || !place.source)) {
    const frames = parseStack(stack).slice(stackOffset);
    if (frames[0]) {
      const { source, line, col } = frames[0];
      Object.assign(place, { source, line, col });
      Reflect.set(error, 'stack', `${name}: ${message}\n${frames.map(({ text }) => text).join('\n')}`);
      // The calls are gone from the stack now, should the error be reported again.
      addNotes(error, { stackOffset: 0 });
    }
  }
  addNotes(error, place);
  return place;
}
