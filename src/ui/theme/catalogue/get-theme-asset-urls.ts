import { THEMES_AVAILABLE } from '@/config/constants';
import { CalendarTheme } from './calendar-theme';
import { loadThemeCatalogue } from './theme-catalogue';

/** The style sheets and pictures of all themes that the user may choose from. */
export async function getThemeAssetUrls(): Promise<string[]> {
  const catalogue = await loadThemeCatalogue();
  if (!catalogue) return [];
  return THEMES_AVAILABLE.whitelist.flatMap((id) => new CalendarTheme(id, catalogue[id]).getAllAssetsUrls());
}
