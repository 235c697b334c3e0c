/*
 * Puts the calendar's document together from partials and inline scripts, with params passed down
 * unchanged to one function per section. The head goes from configuration through description and
 * first paint to preloads and globals; the body sets up the frame before the boot scripts. Some
 * values come from ssrFeatureAccessor instead of params, so the request's features must be in
 * place before the template is called.
 */
import { ssrFeatureAccessor } from '@/config';
import type { LinkedFile } from '../document-params';
import { anonymous, renderBoot, renderStyleLinks } from '../framework/body-partials';
import {
  renderCoreStyles,
  renderFavicon,
  renderHeadInit,
  renderThemeColor,
  renderTitle,
  renderVexor,
} from '../framework/head-partials';
import { element, htmlDocument, lines } from '../html';
import i18n from '../inline/i18n.ts?inline-script';
import loadFailure from '../inline/loading/load-failure.ts?inline-script';
import viewReady from '../inline/telemetry/view-ready.ts?inline-script';
import { renderInlineScript, renderJsonElement } from '../inline-scripts';
import { type CalendarTemplateParams, renderFragments } from './calendar-template-params';
import { getBodyClass, renderFrame } from './page-frame';
import { renderBuildComment, renderMeta } from './shared-partials';

/**
 * The calendar's document, whether the page server writes it for a request or the build for the native app. Its
 * scripts rely on their order: each finds on the page what those before it have left.
 */
export function calendarPageTemplate(params: CalendarTemplateParams): string {
  return htmlDocument({
    attributes: { lang: params.documentLang, class: params.documentHtmlClassList },
    head: lines(
      renderConfiguration(params),
      renderDescription(params),
      renderFirstPaint(params),
      !params.isLocalServer && renderPreloads(params),
      renderGlobals(params),
    ),
    bodyAttributes: { class: getBodyClass(params) },
    body: renderBody(params),
  });
}

function renderConfiguration(params: CalendarTemplateParams): string {
  // The default matters because the value is also written into an inline script as $IS_BUNDLE,
  // where undefined would be no boolean.
  const { isBundle = false } = params;
  return lines(
    renderFragments(params, 'HeadStart'),
    // A packaged document has these from the native side.
    !isBundle && renderJsonElement('__clnd-config-features__', params.clndConfigFeatures),
    params.configFeatures,
    params.clndConfig,
    renderJsonElement('__clnd-config__', params.clndParams),
    renderInlineScript('__clnd-config-init__'),
    renderInlineScript('__app-config-overrides__', { $IS_BUNDLE: isBundle }),
    renderHeadInit(),
    renderFragments(params, 'HeadAfterInit'),
  );
}

function renderDescription(params: CalendarTemplateParams): string {
  return lines(
    renderMeta(),
    params.isBundle && renderFavicon(params),
    renderThemeColor(params),
    params.documentHead,
    renderTitle(ssrFeatureAccessor('PROJECT_TITLE_SSR')),
  );
}

/**
 * The two fragment slots enclose renderVexor, so the three calls have to be moved together.
 */
function renderFirstPaint(params: CalendarTemplateParams): string {
  return lines(
    renderFragments(params, 'HeadBeforeVexorInit'),
    renderVexor(params),
    renderFragments(params, 'HeadAfterVexorInit'),
    params.documentFont,
    renderCoreStyles(params),
    ssrFeatureAccessor('IS_TOUCH_APP_SSR') && renderInlineScript('__theme-placeholder-superapp__'),
  );
}

function renderPreloads(params: CalendarTemplateParams): string {
  // Entry files arrive as bare names. Marked as common preloads they meet the condition of
  // compileAhead, so js/app.js becomes a modulepreload; styles never pass through it and stay
  // preloads.
  const toFile = (url: string): LinkedFile => ({ url, rel: 'preload', isCommon: true });
  // The name is put straight behind the base, which therefore has to end in a slash. A browser
  // reuses a preload only if its crossorigin mode matches the later request, hence the anonymous
  // attributes.
  const render = (files: LinkedFile[], as: string) =>
    files.map(({ url, rel }) => element('link', { rel, href: params.staticBaseUrl + url, as, ...anonymous }));
  return lines(
    ...render(params.documentScripts.map(toFile).map(compileAhead), 'script'),
    ...render(params.documentStyleLinks.map(toFile), 'style'),
    ...render(params.documentScriptChunks.map(compileAhead), 'script'),
    ...render(params.documentStyleChunks, 'style'),
  );
}

/**
 * Told that a bundle is a module, the browser compiles it on another thread while it arrives. What only a later view
 * needs is merely fetched: its compilation would hold up that of the first one.
 */
function compileAhead(file: LinkedFile): LinkedFile {
  // Returns a copy, so the files held in params keep their rel. A file that is not common, or has
  // another rel, passes through as it is.
  return file.isCommon && file.rel === 'preload' ? { ...file, rel: 'modulepreload' } : file;
}

function renderGlobals(params: CalendarTemplateParams): string {
  return lines(
    ssrFeatureAccessor('DISABLE_REFLECT_DECORATE') && renderInlineScript('__disable-reflect-decorate__'),
    renderInlineScript('__bridge-setup__'),
    renderInlineScript('__external-router__'),
    element('script', {}, viewReady),
    renderFragments(params, 'HeadEnd'),
  );
}

/**
 * The frame comes before renderBoot, so its elements exist when the boot scripts run, and
 * loadFailure has run by then too. The checker follows the boot scripts because it judges their
 * loading, and only a packaged document has it. The data attributes on the i18n script are those
 * that RequireJS puts on modules it loads.
 */
function renderBody(params: CalendarTemplateParams): string {
  return lines(
    renderBuildComment(params),
    renderFragments(params, 'BodyStart'),
    renderStyleLinks(params),
    element('div', { id: '__document-style-links__' }),
    element('div', { id: 'css-bundle-theme' }),
    element('script', { charset: 'utf-8', 'data-requirecontext': '_', 'data-requiremodule': 'i18n' }, i18n),
    renderFrame(params),
    element('script', {}, loadFailure),
    renderBoot(params),
    params.isBundle && renderInlineScript('__scripts-loading-checker__'),
    renderFragments(params, 'BodyEnd'),
  );
}
