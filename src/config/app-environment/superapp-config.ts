import { isBoolean, isObject, isPlainObject } from '@/foundation/guards';
import { getPageGlobal } from '@/foundation/page';
import { ThemeAppearance } from './theme-names';

/** How the host opened the calendar. */
export const SuperappOpenMode = { PORTAL: 'portal', STAND_ALONE: 'stand-alone' } as const;
export type SuperappOpenMode = (typeof SuperappOpenMode)[keyof typeof SuperappOpenMode];

function readInjectedConfig(): Record<string, unknown> | null {
  const injected = getPageGlobal('__INJECTED_APP_CONFIG__');
  return isPlainObject(injected) && isObject(injected.config)
    ? (injected.config as Record<string, unknown>)
    : null;
}

const config = readInjectedConfig() ?? {};

const getText = (key: string) => (config[key] ? String(config[key]) : null);
const getFlag = (key: string) => {
  const value = config[key];
  return isBoolean(value) && value;
};

/**
 * What the native app says about the user and the way the page is hosted. Setters write into the same record,
 * which lives as long as the page.
 */
export const superappConfig = {
  /** Whether the native app has injected a configuration by now, whatever was read at start. */
  has: () => readInjectedConfig() !== null,
  get: () => config,

  get SUPERAPP_OPEN_MODE(): string {
    return getText('app-mode') ?? SuperappOpenMode.PORTAL;
  },
  get QA_ENABLED(): boolean {
    return Boolean(config['qa-enabled']);
  },

  get SUPERAPP_THEME(): string | null {
    return getText('theme');
  },
  set SUPERAPP_THEME(theme: string | null) {
    config.theme = theme;
  },

  get SUPERAPP_USER_EMAIL(): string | null {
    return getText('userEmail');
  },
  set SUPERAPP_USER_EMAIL(email: string | null) {
    config.userEmail = email;
  },

  /** On unless the native app says plainly that it is off. */
  get SUPERAPP_NETWORK_ENABLED(): boolean {
    return config.networkEnabled !== false;
  },
  set SUPERAPP_NETWORK_ENABLED(isEnabled: boolean) {
    config.networkEnabled = isEnabled;
  },

  get SKIP_TUTORIAL(): boolean {
    return getFlag('skip-tutorial');
  },
  set SKIP_TUTORIAL(isSkipped: boolean) {
    config['skip-tutorial'] = isSkipped;
  },

  get IS_TABLET(): boolean {
    return getFlag('is-pad');
  },
};

/** The start address fills what the native app has left open; it never overrides it. */
export function fillSuperappConfigFromUrl(params: Readonly<Record<string, string | undefined>>): void {
  const { email, theme, skip_tutorial: skipTutorial } = params;
  if (!superappConfig.SUPERAPP_USER_EMAIL && email) superappConfig.SUPERAPP_USER_EMAIL = email;
  if (!superappConfig.SUPERAPP_THEME && theme) {
    superappConfig.SUPERAPP_THEME =
      theme === ThemeAppearance.dark ? ThemeAppearance.dark : ThemeAppearance.light;
  }
  if (!superappConfig.SKIP_TUTORIAL && (skipTutorial === 'true' || skipTutorial === 'false')) {
    superappConfig.SKIP_TUTORIAL = skipTutorial === 'true';
  }
}
