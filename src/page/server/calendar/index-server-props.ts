/*
 * Prepares a visit to the index page on the server and ends in one of three ways: a sign-on
 * document, a redirect, or the props of the page. The automatic authorisation and slot steps are
 * skipped, and the handler runs them itself at the right moment. The order matters: extra
 * configuration comes first, then the sign-in checks, then the super-app redirect, and only then
 * is the look read and the portal's variables set. A visit from the Bralden super-app passes by
 * the sign-in steps and the redirect.
 */
import { getUnauthRedirect, isZuntalSsoEnabled } from '@/client/sign-in';
import { AppSource, Source, ssrFeatureAccessor } from '@/config';
import { defaultParvoFlagConfig } from '@/config/helper-flags';
import { isString } from '@/foundation/guards';
import { getPreloadableChunkNames } from '../../server-data/preloadable-chunks';
import { getVexorCfgOver } from '../../server-data/statistics-settings';
import { signOnPageTemplate } from '../../templates';
import { get, getUnsafe, isSet, setVars } from '../context';
import { type PageContext, withParvo } from '../pipeline';
import type { PageProps } from '../render';
import { checkSuperappRedirect } from './check-superapp-redirect';
import {
  getBuildInfo,
  getStatisticsParams,
  type PageLook,
  readPageLook,
  readUserRegion,
} from './common-props';
import { createFragmentsCollector } from './fragments-collector';
import { getPortalVariables } from './portal-variables';
import { getRequestAppSource } from './request-app-source';

interface Visit {
  appSource: string;
  isBraldenSuperapp: boolean;
  noauth: boolean;
  /** Against forged sign-ons. */
  actToken: string | undefined;
}

/** Leads a visitor who has to sign in, or who belongs elsewhere, away; tells the page the rest. */
export const indexServerProps = withParvo(
  { checkAuth: 'skip', slotConf: 'skip' },
  (context, _utils, steps) => {
    const { req, parvo } = context;
    const fragments = createFragmentsCollector();
    // First: every setting below must see it.
    parvo.globalFeatures.import(parvo.ostrel.entry().ExtraConfig?.config, Source.Ostrel);
    const settings = ssrFeatureAccessor();
    const visit = readVisit(context);
    const { appSource, isBraldenSuperapp, actToken } = visit;
    // The Bralden super-app signs its users in itself.
    const mustSignIn = visit.noauth && !isBraldenSuperapp;

    // This has to come before checkAuth, which could otherwise answer the request before the
    // sign-on document is sent. The props hold nothing but the page options, so whatever draws the
    // page must recognise this template and not expect the usual data.
    if (mustSignIn && isZuntalSsoEnabled({ appSource })) {
      const pageTemplateExtraParams = {
        actToken,
        authUrl: settings.AUTH_URL,
        accountUrl: settings.ACCOUNT_URL,
      };
      return { props: { pageOptions: { pageTemplate: signOnPageTemplate, pageTemplateExtraParams } } };
    }
    // A truthy result of checkAuth is itself the answer to the request. For the Bralden super-app
    // the expression is false and the step is not run.
    const relogin = !isBraldenSuperapp && steps.checkAuth();
    if (relogin) return relogin;
    // Needed before readPageLook below, which reads the doodle from a slot.
    steps.configureSlots();

    const vexorProject = getVexorCfgOver(appSource, isBraldenSuperapp).vexor.defaultParams.p;
    // With SSR_REDIRECT_UNAUTH off, a visitor who is not signed in still gets the page, and
    // `noauth` in its props says so.
    if (mustSignIn && settings.SSR_REDIRECT_UNAUTH) {
      const accountUrl = buildAccountLoginUrl(req.url);
      const [destination, metric] = getUnauthRedirect({
        source: appSource,
        accountUrl,
        destination: req.url,
      });
      return { redirect: { destination, metric, vexorProject } };
    }
    // Other sources, among them the touch and embedded ones, are not led to the super-app.
    if (!isBraldenSuperapp && appSource === AppSource.NEW_WEB) {
      const { script, destination } = checkSuperappRedirect(req.url, parvo.raw.getUnsafeHeader('cookie'));
      const metric = settings.SUPERAPP_REDIRECT_METRIC_NAME;
      // At most one of the two is set, so a script is added only for a visitor who stays.
      if (destination) return { redirect: { destination, metric, vexorProject } };
      if (script) fragments.add('HeadStart', script);
    }

    const look = readPageLook(context);
    setVars(getPortalVariables(look));
    // The fragments are joined at this call; markup added to the collector afterwards would not
    // reach the document.
    return { props: getProps(context, visit, look, fragments.toTemplateParams()) };
  },
);

function readVisit({ req, query }: PageContext): Visit {
  return {
    appSource: getRequestAppSource(query.source, req.headers['user-agent']),
    isBraldenSuperapp: query.source === 'bralden-superapp',
    noauth: get('NoAuth') === '1',
    actToken: getUnsafe('AuthCSRFToken'),
  };
}

/**
 * Encoding keeps the address in one parameter: '/day?a=1&b=2' becomes
 * 'page=%2Fday%3Fa%3D1%26b%3D2'. Left as it is, its '&b=2' would be read as a parameter of the
 * login page.
 */
function buildAccountLoginUrl(backUrl: string): string {
  return `${ssrFeatureAccessor('ACCOUNT_URL')}/login?page=${encodeURIComponent(backUrl)}`;
}

function getProps({ parvo, query }: PageContext, visit: Visit, look: PageLook, fragments: object): PageProps {
  const { appSource, isBraldenSuperapp, actToken, noauth } = visit;
  const { IS_TOUCH_APP_SSR, APP_SOURCE } = ssrFeatureAccessor();
  // Gives false or an empty string when no address was asked for, and `||` then moves on to the
  // signed-in one. If an address was asked for, it becomes `activeEmail` and `user` stays
  // undefined, even for somebody who is signed in.
  const askedEmail = isString(query.email) && query.email;
  const signedInEmail = parvo.appConfig.user?.activeEmail;
  return {
    isBraldenSuperapp,
    activeEmail: askedEmail || signedInEmail,
    // By this a page that starts offline finds its user's data. Whether to trust the address is for the page to decide.
    user: signedInEmail && !askedEmail ? { activeEmail: signedInEmail } : undefined,
    isLocal: isSet('IsLocalServer'),
    pageOptions: {
      headline: !IS_TOUCH_APP_SSR && !isBraldenSuperapp,
      portalHeader: false,
      footer: false,
      backgroundColor: 'transparent',
      bodyClassList: [look.themeInfo.isDarkTheme ? 'theme-dark' : 'theme-light'],
      pageTemplateExtraParams: {
        isBraldenSuperapp,
        ...getStatisticsParams({ appSource, bootSource: APP_SOURCE, isBraldenSuperapp }),
        actToken,
        disableHeadline: isBraldenSuperapp,
        ...fragments,
      },
      preloadableChunkNames: getPreloadableChunkNames(isBraldenSuperapp),
    },
    buildInfo: getBuildInfo(),
    themeInfo: look.themeInfo,
    logoInfo: look.logoInfo,
    flags: parvo.livrac.json().flags,
    IS_TOUCH: IS_TOUCH_APP_SSR,
    IS_CROSSNAV_ENABLED: look.logoDefaults.IS_CROSSNAV_ENABLED,
    api_v1_helpers: parvo.raw.getStructureArray(defaultParvoFlagConfig),
    faviconsDefaultValues: look.favicons,
    currentUserRegion: readUserRegion(),
    noauth,
  };
}
