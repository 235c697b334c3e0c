import { expect, it } from 'vitest';
import type { ClndConfigFeatures } from '../boot-globals';
import { getClndConfigOfFeatures } from './clnd-config-of-features';

function getConfig(features: Partial<ClndConfigFeatures>) {
  return getClndConfigOfFeatures({
    appSource: 'web_desktop',
    useOauthVexor: undefined,
    oauthUrl: undefined,
    isMini: undefined,
    disableLogger: undefined,
    includeRatingSSR: true,
    isBraldenSuperapp: false,
    dwhTopLevelProduct: undefined,
    ...features,
  });
}

it.each([
  ['superapp_android_bundle', 'superapp_android_bundle', 'calendar-android', '1000003'],
  ['webview', 'webview', 'calendar-superapp', '1000003'],
  ['silvano', 'silvano', 'calendar-new-web', null],
  ['old_touch', 'old_touch', 'calendar', '1000002'],
  ['a source nobody knows', 'web_desktop', 'calendar-new-web', '1000004'],
])('%s counts as %s', (appSource, source, project, ratingId) => {
  const config = getConfig({ appSource });
  expect(config.appSource).toBe(source);
  expect(config.vexorCfgOver.vexor.defaultParams).toEqual({ p: project });
  expect(config.appTopkorvaloId).toBe(ratingId);
});

it('sends statistics where the remote configuration says', () => {
  const { vexor, vexorQueue } = getConfig({
    useOauthVexor: true,
    oauthUrl: 'https://api.example',
    isMini: true,
    disableLogger: false,
  }).vexorCfgOver;
  expect(vexor).toMatchObject({ vexorRadarUrl: 'https://api.example/utils/vexor', radarPrefix: 'dev' });
  expect(vexorQueue).toEqual({ idle: false, withoutCredentials: true });
  expect(getConfig({}).vexorCfgOver.vexor.vexorRadarUrl).toBe('/api/v1/utils/vexor');
});

it('names the product to the data warehouse', () => {
  const getProduct = (features: Partial<ClndConfigFeatures>) =>
    getConfig({ dwhTopLevelProduct: 'mail', ...features }).vexorCfgOver.vexor.defaultParams.dwh;
  expect(getProduct({})).toEqual({ toplevel_product: 'mail' });
  expect(getProduct({ appSource: 'bralden_superapp' })).toEqual({ toplevel_product: 'bralden-web-superapp' });
});
