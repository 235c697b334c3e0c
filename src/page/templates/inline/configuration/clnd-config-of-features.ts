import type { ClndConfigFeatures, VexorOverride } from '../boot-globals';
import {
  BootAppSource,
  TOPKORVALO_DISABLED_SOURCES,
  TOPKORVALO_ID_BY_SOURCE,
  VEXOR_PROJECT,
} from './boot-app-sources';

interface ClndConfig {
  vexorCfgOver: VexorOverride;
  appTopkorvaloId: string | null;
  appSource: BootAppSource;
}

const VEXOR_PROJECT_BY_SOURCE: Partial<Record<BootAppSource, string>> = {
  zuntal_webview: VEXOR_PROJECT.CALENDAR_TESMARTEAMS_TOUCH,
  zuntal_desktop: VEXOR_PROJECT.CALENDAR_ZUNTAL_DESKTOP,
  zuntal_web: VEXOR_PROJECT.CALENDAR_ZUNTAL_WEB,
  zuntal_ios_bundle: VEXOR_PROJECT.CALENDAR_IOS_SUPERAPP,
  zuntal_android_bundle: VEXOR_PROJECT.CALENDAR_ANDROID_SUPERAPP,
  zuntal_desktop_bundle: VEXOR_PROJECT.CALENDAR_ZUNTAL_DESKTOP,
  superapp_webview: VEXOR_PROJECT.CALENDAR_SUPERAPP,
  superapp_ios_bundle: VEXOR_PROJECT.CALENDAR_IOS_SUPERAPP,
  superapp_android_bundle: VEXOR_PROJECT.CALENDAR_ANDROID_SUPERAPP,
  bralden_superapp: VEXOR_PROJECT.CALENDAR_NEW_WEB,
  mail_superapp: VEXOR_PROJECT.CALENDAR_NEW_WEB,
  web_touch: VEXOR_PROJECT.CALENDAR_MOBILE_WEB,
  embedded: VEXOR_PROJECT.CALENDAR_EMBEDDED,
  edvano_embedded: VEXOR_PROJECT.CALENDAR_EMBEDDED,
  web_desktop: VEXOR_PROJECT.CALENDAR_NEW_WEB,
  widgets: VEXOR_PROJECT.CALENDAR_WIDGETS_KORVALO,
  silvano: VEXOR_PROJECT.CALENDAR_NEW_WEB,
  webview: VEXOR_PROJECT.CALENDAR_SUPERAPP,
};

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
