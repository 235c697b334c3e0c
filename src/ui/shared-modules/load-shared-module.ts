import { memoize } from 'es-toolkit';
import { toError } from '@/foundation/errors';
import { callLoader } from './page-loader';

let isPublished = false;

/** A module of the page's loader, which fetches its script if need be. A load that has failed may be tried again. */
export const loadSharedModule = memoize((name: string): Promise<unknown> => {
  const loading = publishOnce().then(() => requireModule(name));
  loading.catch(() => loadSharedModule.cache.delete(name));
  return loading;
});

/** Not before a plug-in is wanted: it brings the whole kit, of which the first screen needs little. */
async function publishOnce(): Promise<void> {
  const { publishSharedModules } = await import('./publish-shared-modules');
  if (isPublished) return;
  publishSharedModules();
  isPublished = true;
}

function requireModule(name: string): Promise<unknown> {
  return new Promise((resolve, reject) => {
    callLoader(
      'require',
      [name],
      (value: unknown) => (value ? resolve(value) : reject(new Error(`Module "${name}" is undefined`))),
      (error: unknown) => reject(new Error(`Module "${name}" failed to load: ${toError(error).message}`)),
    );
  });
}
