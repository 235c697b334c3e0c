import { OfflineBackend, type OfflineBackendInit } from './offline-backend';

type InitFactory = (login: string) => OfflineBackendInit | Promise<OfflineBackendInit>;

/** Gives each login the one backend that it has in this page or worker. */
export function createOfflineBackendProvider(
  initFactory: InitFactory,
): (login: string) => Promise<OfflineBackend> {
  const backends = new Map<string, Promise<OfflineBackend>>();

  async function create(login: string): Promise<OfflineBackend> {
    return new OfflineBackend(await initFactory(login));
  }

  return (login) => {
    const backend = backends.get(login) ?? create(login);
    backends.set(login, backend);
    // The next call tries again.
    backend.catch(() => {
      if (backends.get(login) === backend) backends.delete(login);
    });
    return backend;
  };
}
