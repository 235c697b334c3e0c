/*
 * Puts the tracer's parts into the page's shared instance. Inner parts are made with `??=`, so
 * those already there stay in use, while a module name that is taken throws. The error part has to
 * come first: without its store nothing is recorded, and the session uploader looks there for
 * earlier crashes.
 */
import type { TracerUploaderOptions } from './batch-item';
import { TracerCrashUploader } from './crash-uploader';
import { TracerErrorModule } from './error-module';
import { TracerErrorStore } from './error-store';
import { TracerLogBuffer } from './log-buffer';
import { TracerLogModule } from './log-module';
import { listenToPageErrors } from './page-errors';
import { addTracerModule, getTracerInstance } from './page-record';
import { TracerSessionUploader } from './session-uploader';

const STACK_TRACE_LIMIT = 50;

interface TracerErrorInit {
  /** Gives false for a crash that is to be dropped. */
  filterError: (error: Error) => boolean;
  stackTraceLimit?: number;
}

function initTracerError({ filterError, stackTraceLimit }: TracerErrorInit): TracerErrorModule {
  // V8 keeps only ten frames unless told otherwise. A limit of 0 also becomes 50 because of `||`.
  Reflect.set(Error, 'stackTraceLimit', stackTraceLimit || STACK_TRACE_LIMIT);
  const { inner } = getTracerInstance();
  // Store and listener come before the name check, so a second call throws below but leaves the
  // first ones at work.
  inner.errors ??= new TracerErrorStore(filterError);
  inner.pageErrors ??= listenToPageErrors();
  const module = new TracerErrorModule();
  addTracerModule('error', module);
  return module;
}

function initTracerLog(): TracerLogModule {
  getTracerInstance().inner.log ??= new TracerLogBuffer();
  const module = new TracerLogModule();
  addTracerModule('log', module);
  return module;
}

function initTracerErrorUploader(options: TracerUploaderOptions): void {
  if (typeof window === 'undefined') return;
  getTracerInstance().inner.errorUploader ??= new TracerCrashUploader(options);
}

function initTracerSessionUploader(options: TracerUploaderOptions): void {
  if (typeof window === 'undefined') return;
  getTracerInstance().inner.sessionUploader ??= new TracerSessionUploader(options);
}

/** The parts that the tracer is built of. */
export const TracerSDK = {
  initTracerError,
  initTracerLog,
  initTracerErrorUploader,
  initTracerSessionUploader,
};
