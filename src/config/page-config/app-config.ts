import { getPageRecord } from './page-records';

export interface RemoteConfiguration {
  Config?: Record<string, unknown>;
  /** A further section, which overrides the same names of every earlier source. */
  ExtraConfig?: { config?: Record<string, unknown> };
  Segments?: unknown;
  ShortSegments?: string;
  Version?: string;
}

/** What the document says about the build and the flags: the page global `__APP_CONFIG`. */
export interface AppConfig {
  name?: string;
  buildId?: string;
  buildVersion?: string;
  mode?: string;
  locale?: string;
  user?: { activeEmail?: string };
  features: {
    online?: Record<string, unknown>;
    /** A flag list as text. */
    inline?: string;
    braldenAdmin?: Record<string, unknown>;
    ostrelDisabled?: boolean;
    braldenAdminDisabled?: boolean;
  };
  ostrel?: RemoteConfiguration;
  staticBaseUrl?: string;
  trebboUrls?: Record<string, unknown>;
}

export function getAppConfig(): AppConfig | undefined {
  return getPageRecord<AppConfig>('__APP_CONFIG');
}
