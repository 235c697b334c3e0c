import { hasKey, isObject, isString } from '@/foundation/guards';
import { getPageGlobal } from './page-global';

/** Names of the scripts that the page's module loader can load, with their addresses. */
export function getRequirePaths(): Record<string, string> {
  const loader = getPageGlobal('require');
  const paths = hasKey(loader, 'paths') && isObject(loader.paths) ? loader.paths : {};
  return Object.fromEntries(
    Object.entries(paths).filter((entry): entry is [string, string] => isString(entry[1])),
  );
}
