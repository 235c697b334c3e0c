import type { VexorParams } from '@/foundation/page';
import type { KeeperContext } from '../keeper-context';
import { addMeasures } from '../reporting/send-measures';
import { getNow } from '../timers/get-now';
import type { AppReady } from './app-ready';

const stays: readonly [above: number, label: string][] = [
  [900_000, 'max'],
  [600_000, '15m'],
  [300_000, '10m'],
  [60_000, '5m'],
  [30_000, '1m'],
  [15_000, '30s'],
  [10_000, '15s'],
  [5000, '10s'],
];

function getStayLabel(ms: number): string {
  return stays.find(([above]) => ms > above)?.[1] ?? '5s';
}

/** Reports each time that the page is shown or hidden. Gives how often it has been seen. */
export function watchVisibility({ systemSend }: KeeperContext): () => number {
  let shown = 0;
  const report = () => {
    if (!document.hidden) shown += 1;
    systemSend('pk-vis-state', 0, shown, { [document.visibilityState]: [0, 1] });
  };
  report();
  document.addEventListener('visibilitychange', report);
  return () => shown;
}

export function watchUnload({ system, radars }: KeeperContext): void {
  const report = ({ type }: Event) => {
    const now = getNow();
    // At once: a page that is being closed draws no further frame.
    addMeasures(system, 'pk-unload', 0, now, {
      [type]: [0, now],
      [`type_score_${getStayLabel(now)}`]: [0, now],
    });
    // Before leaving, the report of the close comes first and then does this.
    if (type === 'unload') radars.flush(true);
  };
  window.addEventListener('unload', report);
  window.addEventListener('beforeunload', report);
}

/** Tells in which state the page was left; and when somebody stayed after all, that it was left before. */
export function watchClose(
  { radars }: KeeperContext,
  { getShown, appReady, fastLimitMs }: { getShown: () => number; appReady: AppReady; fastLimitMs: number },
): void {
  let previous: Record<string, number> | undefined;
  window.addEventListener('beforeunload', () => {
    const now = getNow();
    const shown = getShown();
    const labels: [label: string, value: number][] = [
      [now < fastLimitMs ? 'fast' : 'nofast', now],
      [shown > 0 ? 'view' : 'noview', shown],
      [document.hidden ? 'nofocus' : 'focus', now],
      [appReady.getState(), now],
    ];
    labels.push([labels.map(([label]) => label).join('_'), now]);
    const record = Object.fromEntries(labels);
    const send = (name: string, i: VexorParams['i']) =>
      radars.findVexor()?.sendImmediately(name, { v: now, i });
    if (previous) send('pk-close-dupl', previous);
    previous = record;
    send('pk-page-close', record);
    radars.flush(true);
  });
}
