/*
 * Looks at what the native app has put on the page and leaves a log line for each finding. The
 * config as a whole is checked first, then the sections of the ostrel data one by one. A missing
 * piece stops nothing: it is logged as an error and counted, and the next check follows.
 */
import { getPlatformName, superappConfig } from '@/config';
import { isPlainObject } from '@/foundation/guards';
import { getPageGlobal } from '@/foundation/page';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';

const TAG = '[logOfflineBundleOnInit]';

/** Records whether the native app has injected all that the page expects of it. */
export function logOfflineBundleOnInit(): void {
  const platform = getPlatformName();
  reportFound('app start', { platform }, `app_start-${platform}`);

  const appConfig = getPageGlobal('__INJECTED_APP_CONFIG__');
  if (appConfig) reportFound('recieve __INJECTED_APP_CONFIG__', appConfig, 'injected_app_config_received');
  else reportMissing('failed to recieve __INJECTED_APP_CONFIG__', 'unable_to_get_injected_app_config');

  if (superappConfig.IS_TABLET) reportFound('app start tablet', undefined, 'app_start-tablet');

  const ostrel = getPageGlobal('__INJECTED_OSTREL__');
  // Anything but a plain object counts as missing, so the section checks can rely on having keys
  // to read.
  if (isPlainObject(ostrel)) reportSections(ostrel);
  else reportMissing('failed to recieve ostrel config', 'unable_to_get_ostrel_config');
}

function reportSections(ostrel: Record<string, unknown>): void {
  for (const section of ['config', 'segments', 'short_segments', 'version']) {
    // Only the presence of the key matters: a section that holds null still counts as loaded.
    // Sections are counted only when they are absent, so no statistic is passed here.
    if (Object.keys(ostrel).includes(section)) reportFound(`ostrel ${section} loaded`, ostrel[section]);
    else reportMissing(`ostrel without ${section} section`, `unable_to_parse_ostrel_${section}`);
  }
}

function reportFound(text: string, detail: unknown, statistic?: string): void {
  AppLogger.get().info(`${TAG} ${text}`, detail);
  if (statistic) getVexor().send(statistic);
}

function reportMissing(text: string, statistic: string): void {
  const line = `${TAG} ${text}`;
  // The error is created for the entry, so the log also gets a stack that leads back to the check.
  AppLogger.get().error(line, { error: new Error(line) });
  getVexor().send(statistic);
}
