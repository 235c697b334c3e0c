import { once } from 'es-toolkit';
import { tryOr } from '@/foundation/functions';
import { isFunction, isObject } from '@/foundation/guards';
import { getPageGlobal, type VexorClient } from '@/foundation/page';
import { getVexorConfig } from '../radar/radar-accessor';
import type { KeeperContext } from './keeper-context';
import { createAppReady } from './page/app-ready';
import { watchFirstHidden } from './page/first-hidden';
import { watchClose, watchUnload, watchVisibility } from './page/page-life';
import { reportDevice, watchConnection, watchNavigation } from './page/page-timings';
import { getIdlePrefix, getSpeedLabel } from './page/speed-label';
import { createTimeSpent, type TimespentConfig } from './page/time-spent';
import { watchWebVitals } from './page/web-vitals';
import { createPendingRadars } from './reporting/pending-radars';
import { printAddon } from './reporting/print-addon';
import { createRadarAddon } from './reporting/radar-addon';
import { createSystemSend } from './reporting/send-measures';
import { checkScriptOrigins } from './reporting/source-label';
import { type ApiSettings, createApiMetrics } from './requests/api-metrics';
import { combine, responseRpcLike, responseSwaLike } from './requests/status-parsers';
import { createTraffic, type TrafficSettings } from './requests/traffic';
import { adoptBootMarks } from './timers/adopt-boot-marks';
import type { BootMarks } from './timers/boot-marks';
import { getNow } from './timers/get-now';
import { createTimerTree, type TimerAddon } from './timers/timer-tree';

export interface KeeperOptions {
  /** When an app that is not ready is reported; 0: never. */
  appReadyTimeout?: number | null;
  vexor?: VexorClient;
  systemAddons?: readonly TimerAddon[];
  api?: Partial<ApiSettings>;
  traffic?: TrafficSettings;
  timespent?: TimespentConfig;
  checkCrossOrigin?: boolean;
  /** A page that is closed earlier was closed fast. */
  fastCloseLimit?: number;
}

const minuteMs = 60_000;
const pkg = { name: '@korvalo-core/dashboard', v: '17.7.0' };

/** One number that grows with the version. */
function getVersionNumber(): number {
  const [major = 0, minor = 0, patch = 0] = pkg.v.split('.').map(Number);
  return (major * 10_000 + minor) * 10_000 + patch;
}

/** Measures the page from now on. What it finds out is sent once `init` has run. */
export function createCoreKeeper() {
  const system = createTimerTree({ addons: location.href.includes('pk-print') ? [printAddon] : [] });
  const radars = createPendingRadars();
  const { send: systemSend, start: startSending } = createSystemSend(system);
  const context: KeeperContext = { system, systemSend, radars, firstHidden: watchFirstHidden() };
  const api: ApiSettings = { parseStatus: responseRpcLike };
  const traffic = createTraffic(system);
  const setTimespentsConfig = createTimeSpent(context);
  let flushTraffic: (() => void) | undefined;
  const appReady = createAppReady(context, () => flushTraffic?.());

  for (const measure of [reportDevice, watchConnection, watchNavigation, watchWebVitals]) {
    // Browsers lack one thing or another, and the rest is worth having all the same.
    tryOr(() => measure(context), undefined);
  }

  const reportStart = () => {
    const now = getNow();
    const prefix = getIdlePrefix(now, context.firstHidden);
    systemSend('pk-init', 0, now, {
      [`ver_${getVersionNumber()}`]: [0, 1],
      [`${prefix}total`]: [0, now],
      [`${prefix}score_${getSpeedLabel(now)}`]: [0, now],
      [`tab_${document.visibilityState}`]: [0, 1],
    });
  };

  const start = (options: KeeperOptions) => {
    const appReadyTimeout = options.appReadyTimeout ?? minuteMs;
    radars.setVexor(options.vexor);
    system.addons.push(createRadarAddon(radars.add), ...(options.systemAddons ?? []));
    startSending();
    reportStart();
    Object.assign(api, options.api);
    const recorder = getPageGlobal('userKeeper');
    if (Array.isArray(recorder)) adoptBootMarks(recorder as BootMarks, system.addons);
    if (isFunction(options.traffic?.processTraffic)) flushTraffic = traffic.start(options.traffic);
    setTimespentsConfig(options.timespent);
    if (options.checkCrossOrigin) setTimeout(() => checkScriptOrigins(system), minuteMs);
    watchUnload(context);
    const getShown = watchVisibility(context);
    watchClose(context, { getShown, appReady, fastLimitMs: options.fastCloseLimit || 2000 });
    if (appReadyTimeout) appReady.expectWithin(appReadyTimeout);
  };

  return {
    api: createApiMetrics(system, api),
    appReady: appReady.report,
    responseRpcLike,
    responseSwaLike,
    combine,
    init: once((options: KeeperOptions = {}): void => {
      try {
        start(options);
      } catch (error) {
        const vexor = radars.findVexor();
        const { stack } = Object(error);
        vexor?.send('pk-init-fail', {
          rlog: 'pk-init-fail',
          rlog_message: {
            ...getVexorConfig(vexor).defaultParams,
            ...(isObject(error) && error),
            message: String(error),
            stack,
          },
        });
      }
    }),
    now: getNow,
    pkg,
    sendTraffic: traffic.send,
    setTimespentsConfig,
    setVexor: radars.setVexor,
    system,
    systemSend,
    vexor: radars.add,
  };
}
