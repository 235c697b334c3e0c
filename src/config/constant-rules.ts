import { isArray } from '@/foundation/guards';
import { isLegacy } from '@/foundation/page';
import { IS_BUNDLE, IS_MOBILE_BUNDLE, IS_ZUNTAL_DESKTOP_BUNDLE, NATIVE_BUILD_TAG } from './build-constants';
import { features, Source } from './features';
import { getAppConfig } from './page-config/app-config';
import { AttachesBridgeType } from './vocabulary/attaches-bridge-type';

/** The remote configuration's extra section overrides the same names of every earlier source. */
export function importExtraConfig(): void {
  const extraConfig = getAppConfig()?.ostrel?.ExtraConfig?.config;
  if (extraConfig) features.import(extraConfig, Source.Ostrel);
}

/** The wanted place for offline work, or the page when that place is not to be had. */
export function chooseOfflineExecutor(
  wanted: 'sw' | 'ww' | 'main',
  isAvailable: { sw: boolean; ww: boolean },
): 'sw' | 'ww' | 'main' {
  return wanted !== 'main' && isAvailable[wanted] ? wanted : 'main';
}

export function getDefaultAttachesBridge(): AttachesBridgeType {
  if (IS_ZUNTAL_DESKTOP_BUNDLE) return AttachesBridgeType.ZUNTAL;
  return IS_MOBILE_BUNDLE && isLegacy() ? AttachesBridgeType.MAIL_CORE_LEGACY : AttachesBridgeType.MAIL_CORE;
}

export function getBuildVersion(): string {
  return [getAppConfig()?.buildVersion ?? 'unknown', IS_BUNDLE ? 'bundle' : 'web', NATIVE_BUILD_TAG].join(
    ':',
  );
}

/** The parameters of that name that the page's address has, each with its first value. */
export function pickSearchParams(names: readonly string[], search: string): Readonly<Record<string, string>> {
  const params = new URLSearchParams(search);
  return Object.fromEntries(
    names.filter((name) => params.has(name)).map((name) => [name, params.get(name) ?? '']),
  );
}

export interface AvailableThemes {
  /** Begins with the default theme. */
  whitelist: readonly string[];
  /** Whether themes made from one colour are offered too. */
  colorized: boolean;
}

export function completeAvailableThemes(themes: Partial<AvailableThemes>): AvailableThemes {
  // Worked out while the app loads: a wrong value must not keep it from starting.
  const whitelist = isArray(themes.whitelist) ? themes.whitelist : [];
  return {
    ...themes,
    whitelist: ['default', ...whitelist],
    colorized: themes.colorized ?? true,
  };
}
