import { boot } from '../boot-globals';

declare const $BUNDLE_KINDS: { isBundleIOS: boolean; isBundleAndroid: boolean };

const config = boot.__INJECTED_OSTREL__?.config;
// Without it the records that follow stay unset, and the page goes on with its plain configuration.
if (!config) throw new Error('The remote configuration is missing');

const bundleSource = $BUNDLE_KINDS.isBundleAndroid
  ? 'superapp_android_bundle'
  : $BUNDLE_KINDS.isBundleIOS
    ? 'superapp_ios_bundle'
    : 'zuntal_desktop_bundle';

boot.__CLND_CONFIG_FEATURES = {
  appSource:
    typeof config['app-source'] === 'string' && config['app-source'] ? config['app-source'] : bundleSource,
  useOauthVexor: config['oauth-vexor'],
  oauthUrl: config['oauth-url'],
  isMini: config['is-minivo'],
  disableLogger: config['disable-logger'],
  includeRatingSSR: config['include-rating'],
  isBraldenSuperapp: false,
  dwhTopLevelProduct: config['dwh-top-level-product'],
};
