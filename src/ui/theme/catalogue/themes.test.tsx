/*
 * Tries the theme catalogue and the applying of themes against a page whose edges are faked. The
 * stubbed require hands out the catalogue, getComputedStyle tells which style sheets have arrived,
 * and vexor gathers the reported names in statistics. The tests get freshly loaded modules from
 * load(), which also runs initThemes, and then compare the links in the document, the store and
 * the reports.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';

/**
 * The records stand for the cases: a plain theme, a dark one with pictures, a colorized one, one
 * whose sheet never arrives, and one that is listed but not allowed.
 */
const catalogue = {
  themes: {
    default: {},
    night: { adaptive_background: true, variants: ['v2'], select_css_alias: () => 'dark' },
    mint: { colorized: '#aaffdd', adaptive_background: true },
    broken: { colorized: '#000000' },
    secret: {},
  },
};
/**
 * The short timeout keeps the wait for the broken theme's sheet brief.
 */
const flags = {
  'themes-list': 'default,night,mint,broken,secret',
  'dark-mode-themes': 'night',
  'themes-available': { whitelist: ['night'] },
  'theme-apply-small-timeout': 50,
};
const statistics: string[] = [];
let isPackageThere = true;

const getSheets = () => [...document.querySelectorAll('link')].map((link) => link.getAttribute('href'));

async function load(changes = {}) {
  const themes = await loadWithFlags({ ...flags, ...changes }, async () => ({
    ...(await import('@/ui/theme')),
    ...(await import('@/components/settings/sections/apply-theme')),
  }));
  await themes.initThemes();
  return themes;
}

beforeEach(() => {
  // The array is emptied in place, as it is a constant that the tests and the vexor stub share.
  [statistics.length, isPackageThere] = [0, true];
  // A new body drops the classes and elements that the test before left in the old one.
  document.body.outerHTML = '<body><div id="css-bundle-theme"></div></body>';
  // Every sheet but the broken one loads at once, and declares its theme.
  vi.stubGlobal('getComputedStyle', () => ({
    content: getSheets()
      .filter((url) => !url?.includes('broken'))
      .join(),
  }));
  vi.stubGlobal('vexor', { send: (name: string) => statistics.push(name) });
  vi.stubGlobal('__APP_CONFIG', { locale: 'ru_RU', features: {} });
  vi.stubGlobal('define', vi.fn());
  // The stub answers at once, within the call; without the package it takes the error path, as a
  // script that fails to load would.
  const require = (_names: string[], onLoad: (value: unknown) => void, onError?: (error: Error) => void) =>
    isPackageThere ? onLoad(catalogue) : onError?.(new Error('Script error'));
  // The addresses expected below begin with /cdn/3.10.1/ and then the theme's id: the language
  // folder at the end of this path is no part of them.
  vi.stubGlobal('require', Object.assign(require, { paths: { 'themes.outsource': '/cdn/3.10.1/ru_RU/' } }));
});
afterEach(() => void vi.unstubAllGlobals());

// The second row forbids colorized themes, which empties their list and leaves the main one alone.
// In both rows "secret" is missing, being neither colorized nor on the whitelist.
it.each([
  [{}, ['mint', 'broken']],
  [{ 'themes-available': { whitelist: ['night'], colorized: false } }, []],
])(
  'offers the listed themes that are allowed (%o)',
  async (changes, colorized) => {
    const { mainThemes, colorizedThemes } = (await load(changes)).selectThemeLists();
    expect(mainThemes.map(({ id }) => id)).toEqual(['default', 'night']);
    expect(colorizedThemes.map(({ id }) => id)).toEqual(colorized);
  },
  20_000,
);

it('a catalogue that could not be loaded is reported, and asked for anew', async () => {
  isPackageThere = false;
  const { initThemes, selectThemeLists } = await load();
  // The name shows that the load threw; a catalogue that came back undefined would be reported as
  // theme_err_get.
  expect(statistics).toEqual(['theme_err_init']);
  isPackageThere = true;
  // The second call succeeds with the same modules, so a failed load must not be remembered.
  await initThemes();
  expect(selectThemeLists().mainThemes).toHaveLength(2);
});

it('a theme takes the place of the one before, and brings its appearance', async () => {
  const { applyTheme, selectThemeState } = await load();
  await applyTheme({ themeId: 'mint' });
  await applyTheme({ themeId: 'night' });
  // The listener does not wait for setAppearance, so theme-dark may come after applyTheme has
  // resolved.
  await vi.waitFor(() => expect(document.body.className).toBe('theme-night theme-applied theme-dark'));
  // The sheet of "mint" is gone, and "night" has dark.css because its select_css_alias returns
  // 'dark'.
  expect(getSheets()).toEqual(['/cdn/3.10.1/night/calendar/dark.css']);
  expect(document.querySelectorAll('#__tokens-style__')).toHaveLength(1);
  expect(selectThemeState()).toMatchObject({
    appearance: 'dark',
    isBackgroundImageTheme: true,
    isColorizedTheme: false,
  });
});

// The broken theme is tried and reported twice, for the wait and for the apply; the unlisted one
// is refused with a single report.
it.each([
  ['broken', ['theme_wait_apply_error', 'theme_err_apply']],
  ['unlisted', ['theme_err_unvbl']],
])('the %s theme leaves the page as it was', async (themeId, sent) => {
  const { applyTheme, selectThemeState } = await load();
  await applyTheme({ themeId: 'mint' });
  expect(await applyTheme({ themeId })).toBeUndefined();
  expect([getSheets(), statistics]).toEqual([['/cdn/3.10.1/mint/calendar/all.css'], sent]);
  // The sheet of "mint" stays in the document, yet the store no longer counts a theme as applied.
  expect(selectThemeState().isThemeApplied).toBe(false);
});

it('of two applies that overlap the later one stays', async () => {
  const { CalendarTheme } = await load();
  const first = new CalendarTheme('broken', {}).apply();
  const results = await Promise.allSettled([first, new CalendarTheme('mint', {}).apply()]);
  // The overtaken apply rejects, but the empty statistics below show that being overtaken is not
  // reported as a failure.
  expect(results.map(({ status }) => status)).toEqual(['rejected', 'fulfilled']);
  expect([getSheets(), statistics]).toEqual([['/cdn/3.10.1/mint/calendar/all.css'], []]);
});

it('who goes back to the theme before while another loads, keeps it', async () => {
  const { applyTheme, selectThemeLists, selectThemeState } = await load();
  const [mint, broken] = selectThemeLists().colorizedThemes;
  if (!mint || !broken) throw new Error('The catalogue lacks a theme');
  await applyTheme({ themeModel: mint });
  // Not awaited on purpose: this theme must still be loading when the user goes back to "mint".
  const slow = applyTheme({ themeModel: broken });
  await applyTheme({ themeModel: mint });
  expect(getSheets()).toEqual(['/cdn/3.10.1/mint/calendar/all.css']);
  // Only after the slow apply has ended is it certain that its late outcome did not replace the
  // current theme.
  await slow;
  expect(selectThemeState().currentTheme).toBe(mint);
});

// One side is enough to reach a size, and the largest size reached wins. At 1280 × 700 the width
// passes 1051 but not 1281, which gives 1280x800; at 800 × 1200 the height alone passes 1051 but
// not 1201, which gives 1920x1200.
it.each([
  [1280, 700, '1280x800'],
  [800, 1200, '1920x1200'],
])('a window of %i × %i gets the picture %s, and a colour has none to keep', async (width, height, size) => {
  const { mainThemes, colorizedThemes } = (await load()).selectThemeLists();
  vi.stubGlobal('innerWidth', width);
  vi.stubGlobal('innerHeight', height);
  expect(mainThemes[1]?.getAdaptiveImages('all')?.default).toBe(`/cdn/3.10.1/night/images/bg/v1/${size}.jpg`);
  expect(mainThemes[1]?.getAllAssetsUrls()).toHaveLength(8);
  expect(colorizedThemes[0]?.getAllAssetsUrls()).toEqual(['/cdn/3.10.1/mint/calendar/all.css']);
});
