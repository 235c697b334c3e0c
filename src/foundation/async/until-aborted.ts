import { AbortedByController } from '@/foundation/errors';
import { listen } from '@/foundation/functions';

/**
 * The outcome of the work, or a failure as soon as the signal is aborted. Work that has begun goes on, unless `callOff`
 * ends it; after the signal none begins.
 */
export function untilAborted<T>(
  signal: AbortSignal | undefined,
  start: () => Promise<T>,
  callOff?: () => void,
): Promise<T> {
  return new Promise((resolve, reject) => {
    const abort = () => {
      callOff?.();
      reject(new AbortedByController());
    };
    if (signal?.aborted) return abort();
    // The signal may live on for long, and would keep all that it is told to call.
    const stopListening = signal && listen(signal, 'abort', abort);
    void start().then(resolve, reject).then(stopListening);
  });
}
