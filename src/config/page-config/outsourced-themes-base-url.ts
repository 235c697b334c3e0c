import { getRequirePaths } from '@/foundation/page';
import { getAppConfig } from './app-config';

/** The package's scripts lie in a folder for each language; its style sheets and pictures beside those folders. */
export function getOutsourcedThemesBaseUrl(): string {
  return (getRequirePaths()['themes.outsource'] ?? '').replace(`/${getAppConfig()?.locale}`, '');
}
