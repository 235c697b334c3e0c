/*
 * Sends measures about the device, the connection and the page's own loading through `systemSend`.
 * Device and connection values may be missing in a browser, so both reports choose labels such as
 * "unk" and leave out numbers they lack. The connection is reported at once and again when it
 * changes. The loading is polled: a queue of steps is worked off in order, and the timer stops
 * when the queue is empty.
 */
import { tryOr } from '@/foundation/functions';
import { hasKeys } from '@/foundation/guards';
import type { KeeperContext } from '../keeper-context';
import type { Measures } from '../reporting/send-measures';
import { getDeviceInformation } from './network-information';

const checkDelayMs = 250;
const slowConnections = ['slow-2g', '2g', '3g'];

/**
 * Marks a label as present: the measure runs from 0 to 1, so its length is 1 and the name carries
 * the information.
 */
const once = [0, 1] as const;

export function reportDevice({ systemSend }: KeeperContext): void {
  const { deviceMemory = 0, hardwareConcurrency = 0, connection } = getDeviceInformation();
  // Missing values became 0 above and drop out here, so an unknown size counts neither as weak nor
  // as strong.
  const sizes = [deviceMemory, hardwareConcurrency].filter(Boolean);
  const isWeak = sizes.some((size) => size <= 4);
  const isStrong = sizes.some((size) => size > 4);
  const isSlow = connection?.saveData || slowConnections.includes(connection?.effectiveType ?? '');
  // One large size is enough for "high", while one small size is enough for a low `exp_`. With a
  // memory of 8 and 2 cores the report holds both `type_high` and `exp_low`.
  const type = isStrong ? 'high' : isWeak ? 'low' : 'unk';
  const measures: Measures = {
    [`type_${type}`]: once,
    [`exp_${isWeak || isSlow ? 'low' : 'high'}`]: once,
    ...(deviceMemory && { memory: [0, deviceMemory] }),
    ...(hardwareConcurrency && { hardware_concurrency: [0, hardwareConcurrency] }),
  };
  systemSend('pk-device', 0, 1, measures, 'raw');
}

export function watchConnection({ systemSend }: KeeperContext): void {
  const { connection } = getDeviceInformation();
  const report = () => {
    const { downlink, downlinkMax, rtt, saveData, effectiveType = 'unk' } = connection ?? {};
    // An undefined end would mean "now" to `Measures`, so absent values must go; a real 0 stays.
    const values = Object.entries({ downlink, downlinkMax, rtt }).filter(([, value]) => value !== undefined);
    const measures: Measures = {
      ...Object.fromEntries(values.map(([name, value]) => [name, [0, value] as const])),
      ...(connection && { [`save_data_${Boolean(saveData)}`]: once }),
      [`effective_type_${effectiveType}`]: once,
    };
    systemSend('pk-conn', 0, 1, measures, 'raw');
  };
  report();
  // Comes after the first report, so a connection object without `addEventListener` still gets
  // that one sent.
  tryOr(() => connection?.addEventListener('change', report), undefined);
}

function isNavigation(entry: unknown): entry is PerformanceNavigationTiming {
  return hasKeys(entry, 'responseEnd', 'domComplete');
}

/** Reports the steps of the page's loading, each as soon as it is over. */
export function watchNavigation({ systemSend }: KeeperContext): void {
  // Order matters, as `check` looks only at the first step. The browser leaves a time at 0 until
  // its moment has come, which is why each step tests its last time and gives false to be asked
  // again.
  const steps: ((entry: PerformanceNavigationTiming) => boolean)[] = [
    ({ fetchStart, domainLookupStart, domainLookupEnd, requestStart, responseStart, responseEnd }) => {
      if (!responseEnd) return false;
      systemSend('pk-nav-net', fetchStart, responseEnd, {
        dns: [domainLookupStart, domainLookupEnd],
        tcp: [domainLookupEnd, requestStart],
        request: [requestStart, responseStart],
        response: [responseStart, responseEnd],
      });
      return true;
    },
    ({ responseEnd, domInteractive, domContentLoadedEventEnd, domComplete }) => {
      if (!domComplete) return false;
      systemSend('pk-nav-dom-ready', responseEnd, domComplete, {
        interactive: [responseEnd, domInteractive],
        'content-loaded': [domInteractive, domContentLoadedEventEnd],
        complete: [domContentLoadedEventEnd, domComplete],
      });
      return true;
    },
    ({ responseEnd, domComplete, loadEventEnd }) => {
      if (!loadEventEnd) return false;
      systemSend('pk-nav-dom-load', responseEnd, loadEventEnd, {
        ready: [responseEnd, domComplete],
        load: [domComplete, loadEventEnd],
      });
      return true;
    },
  ];

  const check = () => {
    const [entry] = tryOr(() => performance.getEntriesByType('navigation'), []);
    if (!isNavigation(entry)) return;
    // Takes several finished steps in one go: if the page has loaded already, all three are sent
    // in this check. A step is removed once it has reported, so it can't report twice.
    while (steps[0]?.(entry)) steps.shift();
    if (steps.length > 0) setTimeout(check, checkDelayMs);
  };
  check();
}
