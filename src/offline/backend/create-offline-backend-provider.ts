import { memoize } from 'es-toolkit';
import { OfflineBackend, type OfflineBackendInit } from './offline-backend';

type InitFactory = (login: string) => OfflineBackendInit | Promise<OfflineBackendInit>;

/** Gives each login the one backend that it has in this page or worker. */
export function createOfflineBackendProvider(
  initFactory: InitFactory,
): (login: string) => Promise<OfflineBackend> {
  const create = async (login: string) => new OfflineBackend(await initFactory(login));
  const getBackend = memoize((login: string) => {
    const backend = create(login);
    // The next call tries again.
    backend.catch(() => getBackend.cache.delete(login));
    return backend;
  });
  return getBackend;
}
