import type { LoaderRequire } from './module-loader';

/** The kind of address table that a package is loaded from. */
export const SourceType = { default: 'default', hb: 'hb', cdn: 'cdn' } as const;

interface PackageSettings {
  /** The file inside the package; "/index" when there is none. */
  path?: string;
  /** Several files, each with an entry of its own. */
  paths?: string[];
  /** The address names the language. */
  i18n?: boolean;
  /** Served from the local package folder in development. */
  local?: boolean;
  source?: string;
  /** Replaces the address of the table. */
  overwriteUrl?: string;
}

type Versions = Record<string, string | undefined>;

export interface PackageResolverInput {
  appName?: string;
  env?: string;
  lang?: string;
  local?: { lang?: string; versions?: { local?: Versions }; packages?: Record<string, PackageSettings> };
  remote?: {
    env?: string;
    lang?: string;
    packages?: Record<string, PackageSettings>;
    versions?: { default?: Versions; projects?: Record<string, Versions> };
  };
  url: PackageUrls;
}

interface PackageUrls {
  /** The local package folder. */
  local?: string;
  [source: string]: string | { dev?: string; prod?: string } | undefined;
}

interface Version {
  version: string;
  type: 'semver' | 'branch';
  major: string;
  minor: string;
  patch: string;
  pre: string;
  build: string;
}

interface UrlOptions {
  isDevelopment: boolean;
  lang: string;
  urls: PackageUrls;
}

/** Tells the module loader from which address each package comes. */
export function trebbo(
  input: PackageResolverInput,
  requirejs: Pick<LoaderRequire, 'config'> | undefined,
): void {
  if (!requirejs) throw createError('detect requirejs instance in window');
  const { appName = 'mail', local = {}, remote = {}, url } = input;
  const lang = local.lang || remote.lang || input.lang || 'ru_RU';
  const isDevelopment = remote.env === 'development' || input.env === 'development';
  const localVersions = local.versions?.local ?? {};
  const paths: Versions = remote.versions?.default ?? {};
  Object.assign(paths, remote.versions?.projects?.[appName]);
  for (const name of Object.keys(localVersions)) paths[name] = paths[name] || undefined;

  for (const name of Object.keys(paths)) {
    const settings = local.packages?.[name] ?? remote.packages?.[name] ?? {};
    const version = chooseVersion(localVersions[name], paths[name], isDevelopment);
    const options = { isDevelopment, lang: settings.i18n ? lang : '', urls: url };
    if (settings.paths?.length) {
      for (const path of settings.paths) {
        paths[path === '/' ? name : name + path] = getPackageUrl(name, version, settings, path, options);
      }
    } else {
      paths[name] = getPackageUrl(name, version, settings, settings.path, options);
    }
  }
  requirejs.config({ paths: paths as Record<string, string> });
}

function chooseVersion(
  local: string | undefined,
  remote: string | undefined,
  isDevelopment: boolean,
): Version {
  if (!local) return parseVersion(remote ?? '');
  return remote ? pickVersion(parseVersion(local), parseVersion(remote), isDevelopment) : parseVersion(local);
}

export function parseVersion(version: string): Version {
  const parts = /^(\d+)(?:\.(\d+))?(?:\.(\d+))?(?:-(.+?)\.(\d+))?$/.exec(version);
  const [, major = '', minor = '', patch = '', pre = '', build = ''] = parts ?? [];
  return { version, type: parts ? 'semver' : 'branch', major, minor, patch, pre, build };
}

export function pickVersion(local: Version, remote: Version, isDevelopment: boolean): Version {
  if (isDevelopment && local.type === 'branch') return local;
  if (isDevelopment && remote.type === 'branch') return remote;
  const failure = `compare ${local.version} and ${remote.version} versions due their`;
  if (local.type === 'branch' || remote.type === 'branch') throw createError(`${failure} types`);
  for (const part of ['major', 'minor', 'patch', 'pre', 'build'] as const) {
    if (local[part] === remote[part]) continue;
    if (part === 'pre') throw createError(`${failure} inconsistency`);
    // A missing part is no number, so it never makes the local version the greater one.
    return Number.parseInt(local[part], 10) > Number.parseInt(remote[part], 10) ? local : remote;
  }
  return local;
}

function getPackageUrl(
  name: string,
  { version, type }: Version,
  settings: PackageSettings,
  path = '/index',
  { isDevelopment, lang, urls }: UrlOptions,
): string {
  if (isDevelopment && settings.local) return `${urls.local ?? './node_modules/'}${name}${path}`;
  const isBranch = isDevelopment && type === 'branch';
  const base = getPackageBaseUrl(settings, urls, isBranch ? 'dev' : 'prod');
  const shortName = name.replace(/^@.*\//, '');
  return `${base}/${shortName}/${version}${!isBranch && lang ? `/${lang}` : ''}${path}`;
}

function getPackageBaseUrl(settings: PackageSettings, urls: PackageUrls, kind: 'dev' | 'prod'): string {
  if (settings.overwriteUrl) return settings.overwriteUrl;
  const source = settings.source ?? SourceType.default;
  const table = urls[source];
  if (typeof table !== 'object') throw createError(`urls not configured for ${source}`);
  const base = table[kind];
  if (!base) throw createError(`urls not configured for ${source} in ${kind}`);
  return base;
}

function createError(failure: string): Error {
  return new Error(`[marvesto-ssi] Failed to ${failure}`);
}
