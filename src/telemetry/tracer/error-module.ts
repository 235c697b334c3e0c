/*
 * Passes what callers report or say about errors on to the tracer. Reports go through
 * recordTracerError, while keys, user and module are set on the store itself. The store is looked
 * up anew for each call, and without one the setters do nothing.
 */
import type { TracerErrorRecord, TracerErrorStore } from './error-store';
import { getTracerInstance } from './page-record';
import { recordTracerError } from './record-error';

/** What callers use of the tracer's errors. */
export class TracerErrorModule {
  error(error: Error, extra?: Partial<TracerErrorRecord>): void {
    // The order matters: extra may replace the type, but neither the error nor "manual".
    recordTracerError({ type: 'NON_FATAL', ...extra, error, errorEventType: 'manual' });
  }

  setErrorKey(name: string, value: unknown): void {
    this.setErrorKeys({ [name]: value });
  }

  setErrorKeys(keys: Record<string, unknown>): void {
    this.getErrorsData()?.setKeys(keys);
  }

  removeErrorKey(name: string): void {
    this.removeErrorKeys([name]);
  }

  removeErrorKeys(names: readonly string[]): void {
    this.getErrorsData()?.removeKeys(names);
  }

  setUserId(userId: unknown): void {
    const store = this.getErrorsData();
    if (store) store.userId = userId;
  }

  removeUserId(): void {
    this.setUserId(undefined);
  }

  setModule(name: string | undefined): void {
    const store = this.getErrorsData();
    if (store) store.module = name;
  }

  removeModule(): void {
    this.setModule(undefined);
  }

  getErrorsData(): TracerErrorStore | undefined {
    return getTracerInstance().inner.errors;
  }
}
