import { ssrFeatureAccessor } from '@/config';
import { element, type Markup, styleElement } from '../html';
import customAppMailTheme from '../styles/custom-app-mail-theme.css?inline';
import expandSearch from '../styles/expand-search.css?inline';
import leftNavigation from '../styles/left-navigation.css?inline';
import type { CalendarTemplateParams } from './calendar-template-params';

/** The front server puts the portal's header in its place. */
const headlineInclude =
  '<!--# include virtual="/slots/1001?_SITEZONE=36&_SITEID=179&PH_Version=2&PH_Nonce=$request_id" wait="yes" -->';

export function getBodyClass({ documentBodyClassList, isBraldenSuperapp }: CalendarTemplateParams): string {
  const settings = ssrFeatureAccessor();
  const { IS_TOUCH_APP_SSR: isTouch, IS_EMBEDDED_APP_SSR: isEmbedded } = settings;
  return join(
    ' ',
    documentBodyClassList,
    !isTouch && !isEmbedded && 'kesto--force-desktop_s mail-scrollbar',
    settings.LEFT_NAV_ENABLED && 'left-nav',
    isTouch ? 'is-touch mail-scrollbar' : 'is-desktop',
    isEmbedded && 'isEmbedded',
    settings.IS_ROZIR_APP_SSR && 'is-rozir',
    settings.IS_CROSSNAV_ENABLED_SSR && !isBraldenSuperapp && 'crossnav',
    settings.IS_SEARCH_ENABLED_SSR && !isBraldenSuperapp && 'search-enabled',
    settings.HEADLINE_ENABLED && !isBraldenSuperapp && 'headline-enabled',
  );
}

/** The portal's furniture, and the root into which the calendar is drawn. */
export function renderFrame(params: CalendarTemplateParams): string {
  const settings = ssrFeatureAccessor();
  const hasLeftNav = settings.LEFT_NAV_ENABLED && !params.isBraldenSuperapp;
  const hasHeadline = settings.HEADLINE_ENABLED && !params.disableHeadline;
  const content = join(
    '',
    hasLeftNav && styleElement({}, leftNavigation) + element('div', { id: 'leftnav' }),
    (hasLeftNav || settings.HIDE_PORTAL_PROJECT_LIST) && hide('.ph-projects__list'),
    settings.HIDE_PORTAL_ALL_PROJECTS && hide('nav.ph-projects'),
    settings.HIDE_PORTAL_AVATAR && hide('.ph-project__account'),
    settings.HIDE_PORTAL_WIDGETS && hide('.ph-project-widgets'),
    settings.EXPAND_PORTAL_SEARCH && styleElement({}, expandSearch),
    settings.CUSTOM_APP_MAIL_THEME && styleElement({}, customAppMailTheme),
    element('div', { id: 'offline-identifier-root' }),
    hasHeadline && element('div', { id: 'headline' }, params.documentHeadline || headlineInclude),
    element('div', { id: '__ROOT__' }, params.documentBody),
  );
  const overlayClass = join(' ', 'application-mail__overlay', hasLeftNav && 'application-mail__pad');
  return element('div', { class: 'application-mail' }, element('div', { class: overlayClass }, content));
}

/** Wins over the styles that the portal's header brings. */
function hide(selector: string): string {
  return styleElement({}, `${selector}{display:none!important}`);
}

function join(separator: string, ...parts: Markup[]): string {
  return parts.filter(Boolean).join(separator);
}
