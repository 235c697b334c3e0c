import { type AppConfig, features, getConfigurableValue } from '@/config';
import { documentSettings } from '../../templates';
import { braldenAdmin, env, livrac, ostrel, parvoFeatures, user } from '../context';
import { defaultProjectConfig, type ProjectConfig } from './project-config';
import { getStaticBaseUrl } from './static-base-url';

function isFeatureOn(name: string | undefined): boolean {
  return name !== undefined && features.has(name);
}

export const isOstrelDisabled = (config: ProjectConfig) => isFeatureOn(config.ostrel?.disableFeature);

export const isBraldenAdminDisabled = (config: ProjectConfig) =>
  isFeatureOn(config.braldenAdmin?.disableFeature);

/** What the request's configuration texts hold for this app. */
export function readConfigEntries(config: ProjectConfig) {
  const livracKey = config.livrac?.key ?? config.configKey ?? config.name;
  return {
    ostrelEntry: ostrel.entry(config.ostrel?.key ?? livracKey),
    livracData: livrac.entry(livracKey),
    livracFeatures: parvoFeatures.entry(config.features?.key ?? livracKey),
    braldenAdminFeatures: braldenAdmin.entry(),
  };
}

export type ConfigEntries = ReturnType<typeof readConfigEntries>;

/** What the page will read as `__APP_CONFIG`. */
export function getAppConfig(
  {
    locale,
    projectConfig: config = defaultProjectConfig,
  }: { locale?: string; projectConfig?: ProjectConfig },
  { ostrelEntry, livracFeatures, braldenAdminFeatures }: ConfigEntries = readConfigEntries(config),
): AppConfig & { staticBaseUrl: string } {
  const packages = { dev: '/pkgs', prod: documentSettings.packagesUrl };
  return {
    name: config.name,
    buildId: documentSettings.buildId,
    buildVersion: documentSettings.buildVersion,
    mode: env.mode,
    locale,
    user: { activeEmail: user.activeEmail },
    features: {
      inline: parvoFeatures.inline(),
      online: livracFeatures,
      braldenAdmin: braldenAdminFeatures,
      ostrelDisabled: isOstrelDisabled(config),
      braldenAdminDisabled: isBraldenAdminDisabled(config),
    },
    ostrel: ostrelEntry,
    staticBaseUrl: getStaticBaseUrl(config, config.livrac ?? {}, livracFeatures),
    trebboUrls: {
      local: './node_modules/',
      default: packages,
      hb: packages,
      cdn: packages,
      ...getConfigurableValue(config.trebboUrls ?? {}, undefined),
    },
  };
}
