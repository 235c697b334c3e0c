import { CRASH, type TracerErrorRecord } from './error-store';
import { isTracerFeatureMuted } from './mutes';
import { getTracerInstance } from './page-record';

/** The frames, without the error's name and message before them. */
function getStackText(error: Error): string {
  const heading = `${error.name}: ${error.message}\n`;
  const stack = String(error.stack ?? '');
  return stack.startsWith(heading) ? stack.slice(heading.length) : stack;
}

export type ReportedError = Pick<TracerErrorRecord, 'type' | 'error' | 'errorEventType'> &
  Partial<TracerErrorRecord>;

/** Keeps the error for the next upload; a crash is sent at once. */
export function recordTracerError(reported: ReportedError): void {
  if (isTracerFeatureMuted('crashUpload')) return;
  const { log, errors, errorUploader, sessionUploader } = getTracerInstance().inner;
  if (!errors) return;
  const isKept = errors.add({
    userId: errors.userId,
    module: errors.module,
    ...reported,
    timestamp: Date.now(),
    log: log?.getText(),
    errorStack: getStackText(reported.error),
    keys: { ...errors.getKeys(), ...reported.keys },
  });
  if (!isKept || reported.type !== CRASH) return;
  sessionUploader?.setCrashed();
  errorUploader?.forceUpload();
}
