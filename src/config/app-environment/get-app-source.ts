import { getClndConfig } from '../page-config/clnd-config';
import type { AppSource } from './app-source';

/** Nothing outside a page, where no configuration exists. */
export function getAppSource(): AppSource | undefined {
  return getClndConfig()?.appSource;
}
