/** What a deployment decides: where the services are, and which build this is. */
interface DocumentSettings {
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
  /** Whether the tracer counts sessions without a crash: "false" switches that off. */
  tracerCrashFree: string;
  /** How the page server learns the nonce: "ssi" has the front server fill it in, "header" takes it from the request. */
  nonceMode: string;
  /** The published build, by which an open page learns of a newer one. */
  projectBuild: string;
  projectBuildTime: string;
  /** Where the bundles of the page server's documents lie, unless its feature table says otherwise. */
  staticHost: string;
  staticTestHost: string;
  staticTestPath: string;
  /** Host of the web rating counter. */
  counterUrl: string;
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
  tracerCrashFree: 'true',
  nonceMode: 'ssi',
  projectBuild: 'undefined',
  projectBuildTime: 'undefined',
  staticHost: '/bundles',
  staticTestHost: '/bundles',
  staticTestPath: 'calendar/chronel/master/static',
  counterUrl: '/host/rating',
};

/** `oauthUrl` comes from the variable CALENDAR_OAUTH_URL, and so on. */
function readDocumentSettings(environment: Record<string, string | undefined>): DocumentSettings {
  const settings = { ...localSettings };
  for (const key of Object.keys(localSettings) as (keyof DocumentSettings)[]) {
    const variable = `CALENDAR_${key.replace(/[A-Z]/g, '_$&').toUpperCase()}`;
    settings[key] = environment[variable] || localSettings[key];
  }
  return settings;
}

/** The build writes the deployment's variables in here. */
export const documentSettings = readDocumentSettings(import.meta.env.DEPLOYMENT ?? {});
