/*
 * Runs the server-data functions of the page under different feature flags and compares what they
 * return. Each case passes its flags to `load`, which hands back the functions and the `features`
 * object from the same load, so that both see the same flags.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';

/**
 * The modules are imported inside the callback and not at the top, so this file does not evaluate
 * them before loadWithFlags has received the flags. A case may override the image host, as its
 * flags are spread last.
 */
function load(flags: Record<string, unknown>) {
  return loadWithFlags({ 'base-static-imgs2-url': 'https://img.example/c', ...flags }, async () => ({
    features: (await import('@/config')).features,
    ...(await import('./page-look')),
    ...(await import('./preloadable-chunks')),
    ...(await import('./statistics-settings')),
  }));
}

afterEach(() => void vi.unstubAllGlobals());

// An unknown collection type gives the same icons as no type at all.
it.each([
  [{}, 'icons/12', '2.1'],
  [{ isDynamicFavDisabled: true, 'icons-collection-type': 'icons-b2b' }, 'icons-b2b/31', '1'],
  [{ 'icons-collection-type': 'other' }, 'icons/12', '2.1'],
])('the favicon for %o', async (flags, path, VERSION) => {
  const { features, getFaviconConfig } = await load(flags);
  const ICON_PUBLIC_PATH = `https://img.example/c/favicon/${path}`;
  // Months count from zero, so this is 12 March 2027. The 12 returns in 'icons/12', while the row
  // with the dynamic icon disabled expects 31 whatever the day.
  expect(getFaviconConfig(features, new Date(2027, 2, 12))).toMatchObject({ ICON_PUBLIC_PATH, VERSION });
});

// A doodle without a dark image falls back to the default logo, and a complete one is passed over
// when the page is embedded.
it.each([
  [{ light_theme_src: 'l', dark_theme_src: 'd' }, false, 'crossnav-doodle', 'url(d)'],
  [{ light_theme_src: 'l' }, false, 'crossnav-default', 'logo-white-full.svg'],
  [{ light_theme_src: 'l', dark_theme_src: 'd' }, true, 'oldnav-default', 'logo-service-white.svg'],
])('the logo for the doodle %o, embedded: %s', async (doodleSlotData, isEmbedded, variant, dark) => {
  const { features, getLogoDefaults, getLogoVariant } = await load({ 'crossnav-enabled': true });
  const defaultValues = getLogoDefaults(features, doodleSlotData, isEmbedded);
  expect(getLogoVariant({ defaultValues, doodleSlotData })).toMatchObject({
    variant,
    URL_LOGO_DARK: expect.stringContaining(dark),
  });
});

it('a touch page has no themes, and is dark when its address says so', async () => {
  const { features, getThemeInfo } = await load({ 'themes-enabled': true, 'themes-list': 'a,b' });
  expect(getThemeInfo({ features, themeId: 'b', query: { theme: 'dark' } })).toEqual({
    themeId: 'b',
    isDarkTheme: true,
    isThemeInWhitelist: true,
    THEMES_ENABLED: false,
  });
});

it('counts visits everywhere but inside the mail', async () => {
  const { getAppTopkorvaloId } = await load({ 'include-rating': true });
  // null and undefined differ here: 'silvano' is deliberately not counted, while 'other' merely
  // has no entry in the table of counters.
  expect(['silvano', 'superapp', 'other'].map(getAppTopkorvaloId)).toEqual([null, '1000003', undefined]);
});

it.each([
  [{}, ['TouchApp', 'WrapAgendaPage', 'WrapDayEventsPage', 'YearPage']],
  [
    { 'preload-vendors-lazy': true, 'disable-preload-views': true },
    [{ name: /vendors-lazy/, linkRel: 'preload' }, 'TouchApp'],
  ],
])('preloads for %o', async (flags, chunks) => {
  expect((await load(flags)).getPreloadableChunkNames()).toEqual(chunks);
});
