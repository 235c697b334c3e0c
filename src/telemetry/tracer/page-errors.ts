import { listen, tryOr } from '@/foundation/functions';
import { isError } from '@/foundation/guards';
import { CRASH } from './error-store';
import { recordTracerError } from './record-error';

/** Hears of every error that nobody caught. Gives the function that stops it. */
export function listenToPageErrors(): () => void {
  if (typeof window === 'undefined') return () => undefined;
  const record = (value: unknown, errorEventType: string) => {
    if (!isError(value)) return;
    // An error thrown from here would be heard here again, and so on.
    tryOr(() => recordTracerError({ type: CRASH, error: value, errorEventType }), undefined);
  };
  const stopErrors = listen(window, 'error', ({ error, type }) => record(error, type));
  const stopRejections = listen(window, 'unhandledrejection', ({ reason, type }) => record(reason, type));
  return () => {
    stopErrors();
    stopRejections();
  };
}
