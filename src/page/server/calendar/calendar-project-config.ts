/*
 * Describes the calendar project to the page framework: its title, icon, static hosts, fonts,
 * template and boot scripts. Values that may change with the settings are given as functions,
 * while build constants and document settings are put in directly. The inline scripts are gathered
 * separately by a function that the framework gets as the source of extra template parameters.
 */
import {
  BUNDLE_CONFIG_BASE,
  CUSTOM_STATIC_BASE,
  defineProjectConfig,
  IS_ANDROID_BUNDLE,
  IS_BUNDLE,
  IS_IOS_BUNDLE,
  setTrailingSlash,
  ssrFeatureAccessor,
} from '@/config';
import { isString } from '@/foundation/guards';
import { PROJECT_NAME } from '../../project-name';
import {
  type CalendarTemplateParams,
  calendarPageTemplate,
  documentSettings,
  lines,
  renderInlineScript,
} from '../../templates';
import type { ProjectConfig, ServerString } from '../render';

/**
 * Makes a reader for one named string of the entry it is later called with. A missing entry, a
 * value that is not a string and an empty string all lead to `usual`, so callers get a non-empty
 * string whenever `usual` is one.
 */
function fromFeatureTable(name: string, usual: string): ServerString {
  return (_livrac, entry) => {
    const value = entry?.[name];
    return isString(value) && value ? value : usual;
  };
}

export const calendarProjectConfig = defineProjectConfig<ProjectConfig>({
  name: PROJECT_NAME,
  parvoKey: 'parvo',
  // The setting is read when the title is asked for, not while this module loads.
  title: () => ssrFeatureAccessor('PROJECT_TITLE_SSR'),
  // The slash before the file name is written here, so the base has to come without one at its
  // end.
  favicon: (_features, { staticBaseUrl = '' }) => `${setTrailingSlash(staticBaseUrl, false)}/favicon.ico`,
  // The page writes its own, in the colour of its theme.
  theme: { skipMetaThemeColor: true },
  coreLogger: { preset: 'x-calendar', presetSource: 'cdn-v0' },
  ostrel: { disableFeature: 'ostrel-disabled' },
  braldenAdmin: { disableFeature: 'disable-bralden-admin-features' },
  tracer: { disableFeature: 'tracer-disabled' },
  defaultFeatures: {
    'all-hosts': { 'oauth-url': documentSettings.oauthUrl },
    'base-static-imgs2-url': documentSettings.staticImagesUrl,
  },
  staticHost: fromFeatureTable('staticHost', documentSettings.staticHost),
  staticPath: fromFeatureTable('staticPath', '/'),
  // biome-ignore lint/suspicious/noTemplateCurlyInString: the framework fills the placeholders in.
  staticUrlTemplate: '${host}/${path}/${name}/${locale}/static',
  staticTestHost: fromFeatureTable('staticTestHost', documentSettings.staticTestHost),
  staticTestPath: fromFeatureTable('staticTestPath', documentSettings.staticTestPath),
  customStaticBaseUrl: CUSTOM_STATIC_BASE,
  isStaticHTMLMode: IS_BUNDLE,
  pageTemplate: calendarPageTemplate,
  pageTemplateExtraParams: getBootScripts,
  // An empty FONTS_BASE_URL also falls back to the document's own address, because `||` is used
  // and not `??`. Weight 700 is declared but is not among the prefetched ones.
  fonts: () => [
    {
      name: 'TesmarSansDisplay',
      baseUrl: ssrFeatureAccessor('FONTS_BASE_URL') || documentSettings.fontsUrl,
      hasVariative: ssrFeatureAccessor('FONTS_VARIATIVE'),
      hasItalic: false,
      weights: { 400: 'Regular', 500: 'Medium', 700: 'Bold' },
      prefetchedWeights: [400, 500],
    },
  ],
  rb: { _SITEID: '179', _SITEZONE: '36' },
});

/**
 * This has to stay a function declaration: the configuration above refers to it while the module
 * loads, which works only because declarations are hoisted.
 */
function getBootScripts(): Partial<CalendarTemplateParams> {
  const bundleKinds = { $BUNDLE_KINDS: { isBundleIOS: IS_IOS_BUNDLE, isBundleAndroid: IS_ANDROID_BUNDLE } };
  // In a web build both IS_BUNDLE conditions yield false, which leaves `__user-keeper__` as the
  // one script of the head fragment. The order of the arguments matters, since the keeper has to
  // come before the scripts that may use it.
  return {
    isBundle: IS_BUNDLE,
    // Every later script may record a timing, and reads what the native side injects.
    customHeadStartHtmlFragment: lines(
      renderInlineScript('__user-keeper__'),
      IS_BUNDLE &&
        renderInlineScript('__offline-bundle-cfg-init__', { $BUNDLE_CONFIG_BASE: BUNDLE_CONFIG_BASE }),
      IS_BUNDLE && renderInlineScript('__default-features__'),
    ),
    configFeatures: renderInlineScript('__create-clnd-config-features__', IS_BUNDLE ? bundleKinds : {}),
    clndConfig: renderInlineScript('__create-clnd-config__'),
    zuntalBridgeInlineInit: renderInlineScript('__zuntal-bridge__'),
    zuntalAuthInlineInit: renderInlineScript('__zuntal-auth__'),
  };
}
