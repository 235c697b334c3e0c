/*
 * Prepares the page of a shared calendar, or redirects when sharing without sign-in is switched
 * off. It builds on the same helpers as the index page but passes a fixed source, asks for no
 * headline and hands the token from the route to the page.
 */
import { AppSource, ssrFeatureAccessor } from '@/config';
import { getPreloadableChunkNames } from '../../server-data/preloadable-chunks';
import { isSet } from '../context';
import { withParvo } from '../pipeline';
import { getBuildInfo, getStatisticsParams, readPageLook, readUserRegion } from './common-props';

const appSource = AppSource.SHARED_CALENDAR;

/** The page of a calendar that was shared by a link. Whoever has the link may see it: nobody is asked to sign in. */
export const sharedCalendarServerProps = withParvo(
  { checkAuth: 'skip', slotConf: 'skip' },
  (context, _utils, { configureSlots }) => {
    const settings = ssrFeatureAccessor();
    // The path is replaced and the query kept: '/shared/abc?x=1' leads to '/?x=1'.
    if (!settings.SHARING_CALENDAR_WITH_NO_AUTH_ENABLED)
      return { redirect: context.req.url.replace(/^[^?]*/, '/') };

    // Has to precede readPageLook, which reads the doodle from a slot.
    configureSlots();
    const { themeInfo, logoInfo, favicons } = readPageLook(context);
    // Of the visitor's theme only its darkness is kept; the theme itself is replaced by the
    // default one for dark or light.
    const themeId = themeInfo.isDarkTheme ? settings.DEFAULT_DARK_THEME : settings.DEFAULT_WHITE_THEME;
    const props = {
      isLocal: isSet('IsLocalServer'),
      pageOptions: {
        headline: false,
        portalHeader: false,
        footer: false,
        backgroundColor: 'transparent',
        pageTemplateExtraParams: {
          ...getStatisticsParams({ appSource, bootSource: appSource, isBraldenSuperapp: false }),
          disableHeadline: true,
        },
        preloadableChunkNames: getPreloadableChunkNames(),
      },
      buildInfo: getBuildInfo(),
      themeInfo: { ...themeInfo, themeId },
      logoInfo,
      IS_TOUCH: settings.IS_TOUCH_APP_SSR,
      IS_CROSSNAV_ENABLED: false,
      faviconsDefaultValues: favicons,
      currentUserRegion: readUserRegion(),
      token: context.params.token,
    };
    return { props };
  },
);
