import { onCLS, onFCP, onFID, onINP, onLCP, onTTFB } from 'web-vitals';
import { listen } from '@/foundation/functions';
import type { KeeperContext } from '../keeper-context';
import { observeEntries } from './observe-entries';

/** What a long task takes beyond this blocks the page. */
const shortTaskMs = 50;

const bounds = { tbt: [200, 600], tti: [3800, 7300] } as const;

/** Reports how the page felt: by the usual vitals, and by how long it was blocked until the first input. */
export function watchWebVitals({ systemSend, firstHidden }: KeeperContext): void {
  const report = (name: string, value: number, rating: string) =>
    systemSend(`pk-${name}`, 0, value, { value: [0, value], [`score_${rating}`]: [0, value] });

  onCLS(({ value, rating }) => report('cls', value, rating));
  onLCP(({ value, rating }) => report('lcp', value, rating));
  onFID(({ value, rating }) => report('fid', value, rating));
  onINP(({ value, rating }) => report('inp', value, rating));
  onTTFB(({ value, rating }) => report('ttfb', value, rating));

  const blocked = { tbt: 0, tti: 0 };
  let longTasks: PerformanceObserver | undefined;

  onFCP(({ value: paintedAt, rating }) => {
    report('paint', paintedAt, rating);
    longTasks = observeEntries('longtask', ({ startTime, duration, name }) => {
      if (startTime <= paintedAt || name !== 'self' || duration <= 0) return;
      blocked.tbt += duration - shortTaskMs;
      blocked.tti = startTime + duration;
    });
  });

  const reportBlocking = ({ startTime }: PerformanceEntry) => {
    if (startTime >= firstHidden.time) return;
    for (const name of ['tbt', 'tti'] as const) {
      const value = blocked[name];
      const [good, poor] = bounds[name];
      if (value) report(name, value, value <= good ? 'good' : value <= poor ? 'needs-improvement' : 'poor');
    }
    longTasks?.disconnect();
    firstInput?.disconnect();
  };
  const firstInput = observeEntries('first-input', reportBlocking);
  // The browser hands entries over when it has time, which may be never once the page is hidden.
  const stopListening = listen(document, 'visibilitychange', () => {
    if (!document.hidden) return;
    stopListening();
    firstInput?.takeRecords().forEach(reportBlocking);
  });
}
