import { hasKey, isPlainObject } from '@/foundation/guards';
import { loadSharedModule } from '@/ui/shared-modules';
import type { ThemeRecord } from '../model/theme-record';

type ThemeCatalogue = Readonly<Record<string, ThemeRecord | undefined>>;

/** The package is our own: of its records only that they are records is checked. */
function isCatalogue(value: unknown): value is ThemeCatalogue {
  return isPlainObject(value) && Object.values(value).every(isPlainObject);
}

/** The records of all themes by their ids, if the package has any. */
export async function loadThemeCatalogue(): Promise<ThemeCatalogue | undefined> {
  const config = await loadSharedModule('themes.outsource/all.config');
  return hasKey(config, 'themes') && isCatalogue(config.themes) ? config.themes : undefined;
}
