import type { ClndConfigFeatures, VexorOverride } from '../boot-globals';
import {
  BootAppSource,
  TOPKORVALO_DISABLED_SOURCES,
  TOPKORVALO_ID_BY_SOURCE,
  VEXOR_PROJECT,
  VEXOR_PROJECT_BY_SOURCE,
} from './boot-app-sources';

interface ClndConfig {
  vexorCfgOver: VexorOverride;
  appTopkorvaloId: string | null;
  appSource: BootAppSource;
}

/** The calendar's statistics settings as the remote configuration asks for them. */
export function getClndConfigOfFeatures(features: ClndConfigFeatures): ClndConfig {
  const source = getSource(features);
  const defaultParams: Record<string, unknown> = {};
  if (features.dwhTopLevelProduct) defaultParams.dwh = { toplevel_product: features.dwhTopLevelProduct };
  if (source === BootAppSource.BRALDEN_SUPERAPP)
    defaultParams.dwh = { toplevel_product: 'bralden-web-superapp' };
  defaultParams.p = VEXOR_PROJECT_BY_SOURCE[source] ?? VEXOR_PROJECT.CALENDAR;
  const hasRating = features.includeRatingSSR && !TOPKORVALO_DISABLED_SOURCES.includes(source);
  return {
    vexorCfgOver: {
      vexor: {
        defaultParams,
        vexorRadarUrl: features.useOauthVexor ? `${features.oauthUrl}/utils/vexor` : '/api/v1/utils/vexor',
        radarPrefix: features.isMini ? 'dev' : '',
      },
      vexorQueue: { idle: features.disableLogger, withoutCredentials: features.useOauthVexor },
    },
    appTopkorvaloId: hasRating ? TOPKORVALO_ID_BY_SOURCE[source] : null,
    appSource: source,
  };
}

function getSource({ appSource, isBraldenSuperapp }: ClndConfigFeatures): BootAppSource {
  const known = Object.values(BootAppSource).find((source) => source === appSource);
  return known ?? (isBraldenSuperapp ? BootAppSource.BRALDEN_SUPERAPP : BootAppSource.WEB_DESKTOP);
}
