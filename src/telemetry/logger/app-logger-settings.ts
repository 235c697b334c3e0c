import type { BatchCleaner } from './layers/layered-logger';
import type { PersistedLogProvider } from './layers/persisted-log-layer';

/** What start-up hands in: the flags are not known earlier, and the outputs belong to later folders. */
export interface AppLoggerSettings {
  /** Lines are printed to the console, too. */
  isDebug: boolean;
  /** How many lines are kept in memory for the log export. */
  storeLast: number;
  tracer: { logLevel: readonly string[]; maxLength: number };
  /** The native app's log; absent where there is none. */
  mailBridge?: {
    sendLog: (text: string) => unknown;
    logLevel: readonly string[];
    maxLength: number;
    buildVersion: string;
  };
  /** The log on the device; absent when it is switched off. */
  persisted?: {
    /** What its writer keeps. */
    logLevel?: readonly string[];
    getProvider: () => PersistedLogProvider | Promise<PersistedLogProvider>;
  };
  /** Cleans lines outside of the page's thread. The page does it when that fails. */
  cleaner?: BatchCleaner;
}

const defaultSettings: AppLoggerSettings = {
  isDebug: false,
  storeLast: 1000,
  tracer: { logLevel: ['info', 'error', 'warn'], maxLength: 128 },
};

let settings = defaultSettings;

/** Loggers are made by modules that load before start-up, so they ask again for each line. */
export function getAppLoggerSettings(): AppLoggerSettings {
  return settings;
}

export function setAppLoggerSettings(changes: Partial<AppLoggerSettings>): void {
  settings = { ...defaultSettings, ...changes };
}
