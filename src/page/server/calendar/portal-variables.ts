/*
 * Translates the page's look and a few settings into the variables of the portal's header, with
 * switches written as '1' and '0'.
 */
import { features, ssrFeatureAccessor } from '@/config';
import { get } from '../context';
import type { PageLook } from './common-props';

const toFlag = (isOn: boolean) => (isOn ? '1' : '0');

/** By these the front server draws the portal's header. */
export function getPortalVariables({ doodle, logoDefaults, themeInfo }: PageLook): Record<string, unknown> {
  const { ENABLE_ASYNC_PORTAL, CROSSNAV_LOGO_OVERRIDE_PARAMS } = ssrFeatureAccessor();
  const { href, title } = CROSSNAV_LOGO_OVERRIDE_PARAMS;
  // Later spreads win: a configured logo link replaces the doodle's, but only if both href and
  // title are filled in. The optional variables are absent, not '0', when their condition fails.
  return {
    _SITEZONE: '36',
    _SITEID: '179',
    PH_Version: '2',
    PH_IsCrossNav: toFlag(logoDefaults.IS_CROSSNAV_ENABLED),
    PH_ColorTheme: themeInfo.isDarkTheme ? 'dark' : 'default',
    PH_NotesProjectShow: String(features.getAsInt('ph-projects-notes', 1)),
    PH_IsAsyncLoad: toFlag(ENABLE_ASYNC_PORTAL),
    ...(logoDefaults.CAN_SHOW_CROSSNAV_DOODLE && {
      PH_crossNavLogoHref: doodle?.href,
      PH_crossNavLogoTitle: doodle?.title,
      PH_crossNavIsDoodle: '1',
    }),
    ...(Boolean(href && title) && { PH_crossNavLogoHref: href, PH_crossNavLogoTitle: title }),
    ...(get('short_headline') === '1' && { PHBizLinks: '1' }),
  };
}
