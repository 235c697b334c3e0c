/*
 * Writes the whole HTML document as one string from the build's file paths and the settings. The
 * data is worked out once, and small render functions turn it into lists of tags that are joined
 * line by line into head and body. The head carries configuration, metadata, first styles and
 * preloads; the body carries the frame, the services, the server-side data and then the bundles.
 * The order of the lists is the order in which the browser meets the tags, so moving an entry can
 * take from a script what it reads.
 */
import { BUNDLE_CONFIG_BASE, IS_ANDROID_BUNDLE, IS_BUNDLE, IS_IOS_BUNDLE } from '@/config';
import type { DocumentSettings } from './document-settings';
import { type FontDescription, renderFont } from './fonts';
import { element, escapeHtml } from './html';
import i18n from './inline/i18n.ts?inline-script';
import viewReady from './inline/view-ready.ts?inline-script';
import { renderInlineScript, renderJsonElement } from './inline-scripts';
import { defaultCalendarColor, getOfflineDocumentData, staticBaseUrl } from './offline-document-data';
import { renderCoreStyles, renderInlineStyles } from './page-styles';

const title = 'Календарь Korvalo';
/**
 * Shared by preloads, stylesheets and bundles: a preloaded file is used again only if the later
 * request has the same credentials mode.
 */
const anonymous = { crossorigin: 'anonymous' };

/** Files of the build, as paths under the static base, in the order in which they load. */
export interface DocumentAssets {
  /**
   * Each path appears twice in the document: as a preload in the head and as a module script near
   * the end of the body.
   */
  scripts: string[];
  /**
   * Preloaded in the head, then linked as stylesheets at the top of the body.
   */
  styles: string[];
  /** Scripts and styles of the first screen, which are only fetched ahead. */
  chunkScripts: string[];
  /**
   * These get a preload but no stylesheet link, so they do not style the page until something else
   * applies them.
   */
  chunkStyles: string[];
}

/**
 * Derived from the function, so a changed record shows up as a type error in the renderers that
 * read it.
 */
type Data = ReturnType<typeof getOfflineDocumentData>;

/**
 * The one document that the native side gives for every address of the calendar. Its scripts rely on their
 * order: each finds on the page what those before it have left.
 */
export function renderOfflineDocument(assets: DocumentAssets, settings: DocumentSettings): string {
  // Head and body draw on this same object, which keeps their records in step.
  const data = getOfflineDocumentData(settings);
  // Configuration goes first because later scripts build on it. The preloads come ahead of the
  // bridge and router scripts, so the browser can start fetching early.
  const head = [
    ...renderConfiguration(data),
    ...renderDescription(),
    ...renderFirstPaint(data, settings),
    ...renderPreloads(assets),
    renderInlineScript('__bridge-setup__'),
    renderInlineScript('__external-router__'),
    element('script', {}, viewReady),
  ];
  // The server-side data stands before the bundles, which can then find it already on the page.
  // The loading checker follows the last bundle tag.
  const body = [
    `<!--${escapeHtml(settings.buildVersion)}-->`,
    ...renderFrame(assets),
    ...renderServices(data, settings),
    renderJsonElement('__SSR_DATA__', data.ssrData),
    ...assets.scripts.map(renderBundle),
    renderInlineScript('__scripts-loading-checker__'),
  ];
  const html = [
    element('head', {}, lines(head)),
    element('body', { class: 'theme-light is-touch mail-scrollbar' }, lines(body)),
  ];
  // The doctype has to be the very first thing, or browsers fall back to quirks mode.
  return `<!DOCTYPE html>\n${element('html', { lang: 'ru', class: '' }, lines(html))}\n`;
}

/**
 * A JSON element stands before the script that initializes from it, and the overrides come after
 * that initialization.
 */
function renderConfiguration({ clndConfig }: Data): string[] {
  return [
    renderInlineScript('__user-keeper__'),
    renderInlineScript('__offline-bundle-cfg-init__', { $BUNDLE_CONFIG_BASE: BUNDLE_CONFIG_BASE }),
    renderInlineScript('__default-features__'),
    renderInlineScript('__create-clnd-config-features__', {
      $BUNDLE_KINDS: { isBundleIOS: IS_IOS_BUNDLE, isBundleAndroid: IS_ANDROID_BUNDLE },
    }),
    renderInlineScript('__create-clnd-config__'),
    renderJsonElement('__clnd-config__', clndConfig),
    renderInlineScript('__clnd-config-init__'),
    renderInlineScript('__app-config-overrides__', { $IS_BUNDLE: IS_BUNDLE }),
    renderInlineScript('headInit'),
  ];
}

function renderDescription(): string[] {
  const viewport =
    'width=device-width, height=device-height, initial-scale=1, user-scalable=no, viewport-fit=cover';
  return [
    // Left as it is: the place where a page server's front writes its time.
    element('meta', { name: 'SSR_TIME', content: '[[[SSR_TIME]]]' }),
    element('meta', { 'http-equiv': 'X-UA-Compatible', content: 'IE=edge,chrome=1' }),
    element('meta', { 'http-equiv': 'Content-Type', content: 'text/html; charset=utf-8' }),
    element('meta', { name: 'viewport', content: viewport }),
    element('meta', { name: 'mobile-web-app-capable', content: 'yes' }),
    element('meta', { name: 'description', property: 'og:title', content: title }),
    element('link', { rel: 'shortcut icon', type: 'image/x-icon', href: `${staticBaseUrl}favicon.ico` }),
    renderInlineStyles(defaultCalendarColor),
    element('title', {}, title),
  ];
}

/**
 * The project handed to the script is read from the same record that the page carries, so both say
 * 'chronel'.
 */
function renderFirstPaint({ vexorConfig }: Data, { fontsUrl }: DocumentSettings): string[] {
  // Weight 700 is declared but left out of the prefetched ones, which have to be among the
  // declared weights.
  const font: FontDescription = {
    name: 'TesmarSansDisplay',
    baseUrl: fontsUrl,
    weights: { 400: 'Regular', 500: 'Medium', 700: 'Bold' },
    prefetchedWeights: [400, 500],
  };
  return [
    renderJsonElement('__vexor_config__', vexorConfig),
    renderInlineScript('__vexor__', { $VEXOR_PROJECT: vexorConfig.defaultParams.p, $ACTIVE_EMAIL: '' }),
    renderFont(font),
    renderCoreStyles('transparent'),
    renderInlineScript('__theme-placeholder-superapp__'),
  ];
}

function renderPreloads({ scripts, styles, chunkScripts, chunkStyles }: DocumentAssets): string[] {
  // Takes the kind first and the path second, so that it fits map: with a base of '/',
  // preload('script') turns 'a.js' into a link to '/a.js'. The kind must match the later use, or
  // the browser fetches the file again.
  const preload = (as: string) => (path: string) =>
    element('link', { rel: 'preload', href: staticBaseUrl + path, as, ...anonymous });
  // Files needed at once come before those of the first screen's chunks.
  return [
    ...scripts.map(preload('script')),
    ...styles.map(preload('style')),
    ...chunkScripts.map(preload('script')),
    ...chunkStyles.map(preload('style')),
  ];
}

function renderFrame({ styles }: DocumentAssets): string[] {
  // Two empty siblings: the app's root and the offline mark do not contain each other, so drawing
  // into one leaves the other alone.
  const overlay = element('div', { id: 'offline-identifier-root' }) + element('div', { id: '__ROOT__' });
  return [
    // Asked for like the preloads, else the browser would fetch them twice.
    ...styles.map((path) => element('link', { rel: 'stylesheet', href: staticBaseUrl + path, ...anonymous })),
    element('div', { id: '__document-style-links__' }),
    element('div', { id: 'css-bundle-theme' }),
    element('script', { charset: 'utf-8', 'data-requirecontext': '_', 'data-requiremodule': 'i18n' }, i18n),
    element(
      'div',
      { class: 'application-mail' },
      element('div', { class: 'application-mail__overlay' }, overlay),
    ),
  ];
}

/** Configuration, module loader and telemetry: all in place before the first bundle runs. */
function renderServices(data: Data, { buildVersion, loggerPresetsUrl }: DocumentSettings): string[] {
  // Records come before the scripts that read them, and each library before its own init script.
  // The logger's release and the tracer's build both come from the build version, so their reports
  // can be matched.
  return [
    renderJsonElement('__app_config__', data.appConfig),
    renderJsonElement('__marvesto_local__', data.marvestoLocal),
    renderJsonElement('__features-config__', {}),
    renderInlineScript('__app_config_init__'),
    renderInlineScript('__requirejs__'),
    renderInlineScript('__require_init__', {
      $SHARED_MODULES: { 'react.env': ['react', 'react-dom', 'react-intl'] },
    }),
    renderInlineScript('__trebbo__'),
    renderInlineScript('__trebbo_init__'),
    renderInlineScript('__core-keeper__'),
    renderInlineScript('__core-keeper-init__', { $TIMESPENT: { section: 'main', login: '' } }),
    renderInlineScript('__core-logger__'),
    renderInlineScript('__core-logger-init__', {
      $LOGGER: {
        preset: 'x-calendar',
        presetSource: 'cdn-v0',
        presetUrl: loggerPresetsUrl,
        release: buildVersion,
        ostrelExps: '',
      },
    }),
    renderJsonElement('__tracer_config__', data.tracerConfig),
    renderInlineScript('__tracer__'),
    renderInlineScript('__tracer_init__'),
  ];
}

/** Modules wait for the parsed document and keep their order. */
function renderBundle(path: string): string {
  // Joined without a separator: the base has to end in a slash and the path must not begin with
  // one.
  const src = staticBaseUrl + path;
  return element('script', { type: 'module', src, 'data-initial-script': '1', ...anonymous });
}

/**
 * Puts each part on its own line, with a break at both ends: 'a' and 'b' become '\na\nb\n'.
 */
function lines(parts: string[]): string {
  return `\n${parts.join('\n')}\n`;
}
