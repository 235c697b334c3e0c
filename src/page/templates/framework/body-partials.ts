import type { DocumentParams } from '../document-params';
import { documentSettings } from '../document-settings';
import { element, lines, type Markup } from '../html';
import countersInit from '../inline/telemetry/counters-init.ts?inline-script';
import { fillScript, renderInlineScript, renderJsonElement } from '../inline-scripts';

/** Every file of the build is asked for in this way: one that is preloaded otherwise would be fetched twice. */
export const anonymous = { crossorigin: 'anonymous' };

export function renderStyleLinks({ documentStyleLinks, staticBaseUrl }: DocumentParams): string {
  const toLink = (path: string) =>
    element('link', { rel: 'stylesheet', href: staticBaseUrl + path, ...anonymous });
  return lines(...documentStyleLinks.map(toLink));
}

/** Configuration, module loader and telemetry, the server's data, and only then the bundles that rely on them. */
export function renderBoot(params: DocumentParams): string {
  return lines(
    renderAppConfigInit(params),
    renderRequirejsInit(params),
    renderTrebboInit(params),
    renderHealthInit(params),
    renderTracerInit(params),
    renderCdnRetryInit(params),
    renderSsrData(params),
    renderAppBoot(params),
    renderCountersInit(params),
  );
}

export function renderSsrData({ documentSSRData }: DocumentParams): Markup {
  return documentSSRData && renderJsonElement('__SSR_DATA__', documentSSRData);
}

function renderAppConfigInit(params: DocumentParams): string {
  return lines(
    renderJsonElement('__app_config__', params.appConfig),
    renderJsonElement('__marvesto_local__', params.HAS_MARVESTO_LOCAL_DEPS ? params.marvestoLocal : '{}'),
    renderJsonElement('__features-config__', params.featuresConfig),
    renderInlineScript('__app_config_init__'),
  );
}

function renderRequirejsInit({ requirejsSource }: DocumentParams): string {
  return lines(
    renderInlineScript('__requirejs__', {}, requirejsSource),
    renderInlineScript('__require_init__', {
      $SHARED_MODULES: { 'react.env': ['react', 'react-dom', 'react-intl'] },
    }),
  );
}

function renderTrebboInit({ HAS_MARVESTO_LOCAL_DEPS, trebboSource }: DocumentParams): Markup {
  if (!HAS_MARVESTO_LOCAL_DEPS) return null;
  return lines(renderInlineScript('__trebbo__', {}, trebboSource), renderInlineScript('__trebbo_init__'));
}

function renderHealthInit(params: DocumentParams): string {
  const { appConfigRaw, activeEmail = '' } = params;
  return lines(
    renderInlineScript('__core-keeper__', {}, params.coreKeeperSource),
    renderInlineScript('__core-keeper-init__', {
      $TIMESPENT: { section: params.coreKeeperTimespentSection, login: activeEmail },
    }),
    renderInlineScript('__core-logger__', {}, params.coreLoggerSource),
    renderInlineScript('__core-logger-init__', {
      $LOGGER: {
        preset: params.coreLoggerPreset ?? '',
        presetSource: params.coreLoggerPresetSource,
        presetUrl: documentSettings.loggerPresetsUrl,
        release: appConfigRaw.buildVersion,
        ostrelExps: appConfigRaw.ostrel?.ShortSegments ?? '',
      },
    }),
  );
}

function renderTracerInit({ tracerConfig, initTracerSource }: DocumentParams): Markup {
  if (!tracerConfig) return null;
  return lines(
    renderJsonElement('__tracer_config__', tracerConfig),
    renderInlineScript('__tracer__', {}, initTracerSource),
    renderInlineScript('__tracer_init__'),
  );
}

function renderCdnRetryInit({ cdnRetryConfig, createCdnRetrySource }: DocumentParams): Markup {
  if (!cdnRetryConfig) return null;
  return renderInlineScript('__cdn-retry__', { $OPTIONS: JSON.parse(cdnRetryConfig) }, createCdnRetrySource);
}

/** Modules wait for the parsed document and keep their order, unless they are told not to. */
function renderAppBoot({ documentScripts, documentScriptsDeferLoad, staticBaseUrl }: DocumentParams): string {
  const attributes = { 'data-initial-script': '1', ...anonymous, async: !documentScriptsDeferLoad };
  return lines(
    ...documentScripts.map((path) =>
      element('script', { type: 'module', src: staticBaseUrl + path, ...attributes }),
    ),
  );
}

function renderCountersInit({ counterTopkorvaloId: id, activeEmail }: DocumentParams): Markup {
  if (!id) return null;
  const { counterUrl } = documentSettings;
  const pixel = element('img', {
    src: `${counterUrl}/counter?id=${encodeURIComponent(id)};js=na`,
    style: 'position:absolute;left:-9999px',
    alt: 'Topkorvalo',
  });
  const counter = { id, email: activeEmail, scriptUrl: `${counterUrl}/js/code.js` };
  return lines(
    '<!-- Topkorvalo counter -->',
    element('script', {}, fillScript(countersInit, { $COUNTER: counter })),
    element('noscript', {}, element('div', {}, pixel)),
    '<!-- /Topkorvalo counter -->',
  );
}
