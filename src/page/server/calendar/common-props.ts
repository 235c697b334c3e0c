/*
 * Collects the data that the index page and the shared calendar have in common: build, appearance,
 * region and statistics. The functions read the current request's variables and settings, or the
 * context passed in, and return plain objects that the pages put into their props. The look is
 * read in one go, so that logo, theme and icons come from the same features.
 */
import { IS_BUNDLE, parseIntOrUndefined, ssrFeatureAccessor } from '@/config';
import { isPlainObject } from '@/foundation/guards';
import { safeJsonParse } from '@/foundation/plain-data';
import {
  type DoodleSlotData,
  getFaviconConfig,
  getLogoDefaults,
  getLogoVariant,
  getThemeInfo,
} from '../../server-data/page-look';
import { getAppTopkorvaloId, getVexorCfgOver } from '../../server-data/statistics-settings';
import { documentSettings, stringifyJsonForScriptContent } from '../../templates';
import { get, getUnsafe } from '../context';
import type { PageContext } from '../pipeline';

/* What the index page and the shared calendar both tell their documents. */

export const DOODLE_SLOT_ID = 757699;

/** Made once for all days, the packaged document shows one of them for good. */
const packagedIconDate = new Date(2000, 0, 12);

export function getBuildInfo() {
  return { build: documentSettings.projectBuild, buildTime: Number(documentSettings.projectBuildTime) };
}

/**
 * The slots must be configured before this is called, because the doodle is read from one. Slot
 * data that is not a plain object becomes undefined, and the logo is then chosen as on a day
 * without a doodle.
 */
export function readPageLook({ parvo, query }: PageContext) {
  const { globalFeatures: features, slot } = parvo;
  const slotData = safeJsonParse(slot.get(DOODLE_SLOT_ID), null);
  const doodle: DoodleSlotData | undefined = isPlainObject(slotData) ? slotData : undefined;
  const logoDefaults = getLogoDefaults(features, doodle);
  return {
    doodle,
    logoDefaults,
    logoInfo: getLogoVariant({ defaultValues: logoDefaults, doodleSlotData: doodle }),
    themeInfo: getThemeInfo({ features, themeId: getUnsafe('UserTheme') ?? 'default', query }),
    favicons: getFaviconConfig(features, IS_BUNDLE ? packagedIconDate : new Date()),
  };
}

export type PageLook = ReturnType<typeof readPageLook>;

/**
 * A field can be undefined when its variable yields no number, so readers have to allow for that.
 */
export function readUserRegion() {
  const read = (name: string) => parseIntOrUndefined(get(name));
  return {
    regionId: read('SlotRegionID'),
    parentRegionId: read('SlotParentRegionID'),
    grandRegionId: read('SlotGrandRegionID'),
    timezoneOffsetInSeconds: read('TimezoneOffset'),
  };
}

interface CountedPage {
  appSource: string;
  /** The source in the vocabulary of the boot scripts. */
  bootSource: string;
  isBraldenSuperapp: boolean;
}

/** The parameters from which the document's boot scripts set up the statistics. */
export function getStatisticsParams({ appSource, bootSource, isBraldenSuperapp }: CountedPage) {
  const settings = ssrFeatureAccessor();
  const appTopkorvaloId = getAppTopkorvaloId(appSource);
  // The two JSON texts use the name `appSource` for different values: the first carries
  // `bootSource`, the second the source by which project and counter were chosen. The index page
  // passes two values that may differ, the shared calendar the same one twice. The counter's id is
  // also handed over by itself, outside the JSON.
  return {
    clndConfigFeatures: stringifyJsonForScriptContent({
      appSource: bootSource,
      useOauthVexor: settings.USE_OAUTH_VEXOR,
      oauthUrl: settings.OAUTH_URL,
      isMini: settings.IS_MINI,
      disableLogger: settings.DISABLE_LOGGER,
      includeRatingSSR: settings.INCLUDE_RATING_SSR,
      isBraldenSuperapp,
      dwhTopLevelProduct: settings.DWH_TOP_LEVEL_PRODUCT,
    }),
    clndParams: stringifyJsonForScriptContent({
      vexorCfgOver: getVexorCfgOver(appSource, isBraldenSuperapp),
      appSource,
      appTopkorvaloId,
    }),
    counterTopkorvaloId: appTopkorvaloId,
  };
}
