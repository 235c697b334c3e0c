/** What a deployment decides: where the services are, and which build this is. */
export interface DocumentSettings {
  buildVersion: string;
  buildId: string;
  /** Base of the calendar API, which also takes the statistics. */
  oauthUrl: string;
  /** Base of the statistics radar. */
  vexorBaseUrl: string;
  /** Where plug-in packages come from. */
  packagesUrl: string;
  fontsUrl: string;
  /** Logos, mascots and favicons. */
  staticImagesUrl: string;
  /** Where the rules lie that sort errors: on a https host, or a path of the page's own server. */
  loggerPresetsUrl: string;
  /** Takes the crash reports: a host name, or a path of the page's own server. */
  tracerHost: string;
  tracerToken: string;
}

/** Paths, not addresses: the stand-in answers them on whatever port it was started. */
const localSettings: DocumentSettings = {
  buildVersion: 'master:0000000',
  buildId: '100001',
  oauthUrl: '/host/api',
  vexorBaseUrl: '/host/api/utils/vexor',
  packagesUrl: '/host/packages',
  fontsUrl: '/host/fonts',
  staticImagesUrl: '/host/img',
  loggerPresetsUrl: '/host/presets',
  tracerHost: '/host/tracer',
  tracerToken: 'local'.padEnd(43, '0'),
};

/** `oauthUrl` comes from the variable CALENDAR_OAUTH_URL, and so on. */
export function readDocumentSettings(environment: Record<string, string | undefined>): DocumentSettings {
  const settings = { ...localSettings };
  for (const key of Object.keys(localSettings) as (keyof DocumentSettings)[]) {
    const variable = `CALENDAR_${key.replace(/[A-Z]/g, '_$&').toUpperCase()}`;
    settings[key] = environment[variable] || localSettings[key];
  }
  return settings;
}
