import type { NamedLogger } from '../feedback-logger';

export function describeOutcome(isPassed: boolean): string {
  return isPassed ? '✅ Прошла' : '❌ Не прошла';
}

/** Writes how a check of a survey has ended, and gives that back. */
export function logCheck(logger: NamedLogger, surveyId: number, isPassed: boolean, line: string): boolean {
  logger[isPassed ? 'debug' : 'info'](`${line}${surveyId}`);
  return isPassed;
}
