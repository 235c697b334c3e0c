import { cleanText } from '@/foundation/log-cleaners';
import { getTracerInstance } from './page-record';

/** What callers use of the tracer's log. */
export class TracerLogModule {
  log(text: string): void {
    getTracerInstance().inner.log?.append(cleanText(text));
  }

  clearLog(): void {
    getTracerInstance().inner.log?.clear();
  }
}
