/*
 * Works out the address prefix of the bundles from the project's settings and the type of server.
 * Test and local servers use their own host and path, and elsewhere a custom base wins over the
 * filled template.
 */
import { getConfigurableString } from '@/config';
import { cdnOrigins } from '@/config/default-addresses';
import { documentSettings } from '../../templates';
import { env } from '../context';
import type { ProjectConfig, ServerString } from './project-config';

// biome-ignore lint/suspicious/noTemplateCurlyInString: the placeholders are filled in below.
const defaultTemplate = '${host}/${path}/${name}/${buildId}/${locale}';

/** Where the bundles lie for this kind of server. */
export function getStaticBaseUrl(
  config: ProjectConfig,
  livracSection: Record<string, unknown>,
  livracFeatures: Record<string, unknown> | undefined,
): string {
  const read = (value: ServerString = '') => getConfigurableString(livracSection, livracFeatures, value);
  const { serverType } = env;
  if (serverType === 'test') {
    return joinUrlParts(read(config.staticTestHost), read(config.staticTestPath) || '/static', '/');
  }
  // With neither host nor path set, the result is a plain "/".
  if (serverType === 'local')
    return joinUrlParts(read(config.staticLocalHost), read(config.staticLocalPath), '/');

  const { customStaticBaseUrl, staticUrlTemplate = defaultTemplate } = config;
  // Returned without the joining below, so no closing slash is added.
  if (customStaticBaseUrl !== undefined && customStaticBaseUrl !== null) return read(customStaticBaseUrl);
  const values = new Map([
    ['host', read(config.staticHost) || cdnOrigins.main],
    ['path', read(config.staticPath) || 'pkgs'],
    ['name', config.name],
    ['buildId', documentSettings.buildId],
    ['locale', 'ru_RU'],
  ]);
  // Replaces a piece only if the whole of it is a known placeholder; other text stays as written.
  const fill = (piece: string) => values.get(/^\$\{(\w+)\}$/.exec(piece)?.[1] ?? '') ?? piece;
  return joinUrlParts(...staticUrlTemplate.split('/').map(fill), '/');
}

function joinUrlParts(...parts: string[]): string {
  return parts.filter(Boolean).reduce((url, part) => {
    const needsSlash = !url.endsWith('/') && !/^(\/|https?:)/.test(part);
    return needsSlash ? `${url}/${part}` : url + part;
  }, '');
}
