/*
 * Collects the addresses that are to be kept for offline use: the document's own, and those of
 * static files. The latter come from the configured module paths, from what the browser has
 * already loaded and from the theme, with duplicates removed.
 */
import { STATIC_FOR_PRECACHING, THEMES_ENABLED } from '@/config/constants';
import { getRequirePaths } from '@/foundation/page';
import { uniqueArray } from '@/foundation/plain-data';
import { getThemeAssetUrls } from '@/ui/theme';

function mayPrecache(name: string): boolean {
  // An empty set sets no limit: every name passes.
  return STATIC_FOR_PRECACHING.size === 0 || STATIC_FOR_PRECACHING.has(name);
}

function getModuleUrls(): string[] {
  return Object.entries(getRequirePaths())
    .filter(([name, path]) => mayPrecache(name) && path !== '' && path !== '/')
    .map(
      ([name, path]) => `${location.protocol}${path}${name === 'themes.outsource' ? '/all.config' : ''}.js`,
    );
}

function getLoadedUrls(type: 'navigation' | 'resource'): string[] {
  return performance.getEntriesByType(type).map(({ name }) => name);
}

export function getPageUrls(): string[] {
  return getLoadedUrls('navigation');
}

/** What the page has loaded or may load. */
export async function getStaticUrls(): Promise<string[]> {
  const themeUrls =
    THEMES_ENABLED && mayPrecache('[themes.outsource/assets]') ? await getThemeAssetUrls() : [];
  return uniqueArray([...getModuleUrls(), ...getLoadedUrls('resource'), ...themeUrls]);
}
