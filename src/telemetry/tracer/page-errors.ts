import { tryOr } from '@/foundation/functions';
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
  const onError = ({ error, type }: ErrorEvent) => record(error, type);
  const onRejection = ({ reason, type }: PromiseRejectionEvent) => record(reason, type);
  window.addEventListener('error', onError);
  window.addEventListener('unhandledrejection', onRejection);
  return () => {
    window.removeEventListener('error', onError);
    window.removeEventListener('unhandledrejection', onRejection);
  };
}
