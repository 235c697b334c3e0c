/*
 * Builds the settings that the browser's telemetry and its CDN retry start from, out of the
 * request's context, the build's settings and remote configuration. The functions only read this
 * state and return plain objects, so the context must already be that of the current request.
 */
import { type Features, features, type RemoteConfiguration } from '@/config';
import { lightMailHost } from '@/config/default-addresses';
import { TRACER_META_PREFIX } from '@/telemetry/tracer';
import { documentSettings } from '../../templates';
import { env, getHostName, getUnsafe, getUnsafeQueryParam, is, user } from '../context';
import type { ProjectConfig } from './project-config';

export function getVexorConfig(
  project: string,
  origin: string,
  overrides: object = {},
  remote: RemoteConfiguration = {},
) {
  // The prefix "dev_" depends on env.mode and not on serverType, so an alpha server can still
  // report under the plain project name. Overrides come last and can replace any field.
  return {
    vexorBaseUrl: origin || documentSettings.vexorBaseUrl,
    vexorRadarUrl: '/api/v1/utils/vexor',
    verbose: is('VEXOR_VERBOSE'),
    radarPrefix: (getUnsafe('VEXOR_PREFIX') ?? '').replace(/_+$/, ''),
    split: `${getUnsafe('_EXPERIMENTIDDWH') ?? ''}s${getUnsafeQueryParam('dwhsplit') ?? ''}`,
    o_ss: remote.ShortSegments,
    o_v: remote.Version,
    defaultParams: { p: env.mode === 'production' ? project : `dev_${project}`, email: user.activeEmail },
    utm: readCampaign(),
    ...overrides,
  };
}

function readCampaign() {
  const [source, medium, campaign, term, content] = ['source', 'medium', 'campaign', 'term', 'content'].map(
    (name) => getUnsafeQueryParam(`utm_${name}`),
  );
  // A term or content alone makes no campaign: one of the first three must be present.
  return (source ?? medium ?? campaign) === undefined
    ? undefined
    : { source, medium, campaign, term, content };
}

/** Nothing where crashes are not reported. */
export function getTracerConfig(
  { disableFeature }: NonNullable<ProjectConfig['tracer']>,
  remote: RemoteConfiguration,
  email: string | undefined,
  store: Features,
) {
  const { tracerToken, tracerHost, tracerCrashFree, buildVersion, buildId } = documentSettings;
  if (!tracerToken || (disableFeature && store.has(disableFeature))) return null;
  const described = Object.entries(store.list).filter(([name]) => name.startsWith(TRACER_META_PREFIX));
  // Crash-free reporting stays on unless the setting is exactly the text "false".
  return {
    ostrelSegments: remote.Segments,
    user: email || 'anon',
    apiHost: tracerHost,
    token: tracerToken,
    build: buildVersion,
    pipelineId: Number(buildId),
    environment: getTracerEnvironment(),
    crashFree: tracerCrashFree !== 'false',
    features: { list: Object.fromEntries(described) },
  };
}

function getTracerEnvironment(): string {
  const { serverType } = env;
  if (serverType !== 'production')
    return { local: 'local', test: 'development', alpha: 'staging' }[serverType];
  // The dots on both sides let the host itself and its subdomains match, but not a longer name
  // that merely ends in the same letters.
  return `.${getHostName()}`.endsWith(`.${lightMailHost}`) ? 'mini-production' : 'production';
}

export function getCdnRetryConfig() {
  // An unset flag gives undefined, which JSON.stringify leaves out.
  const readNumber = (name: string) => (features.has(name) ? features.getAsInt(name) : undefined);
  return {
    enabled: features.has('mc-cdn-retry'),
    MAX_RETRY: readNumber('mc-cdn-retry-max'),
    RETRY_ATTEMPT_USE_FALLBACK: readNumber('mc-cdn-fallback-attempt'),
  };
}
