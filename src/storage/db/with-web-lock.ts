/**
 * Runs the work while no other tab or worker holds the lock of that name. With `ifAvailable` a lock that is
 * taken gives null at once, and the work is not done here.
 */
export async function withWebLock<T>(
  name: string,
  work: () => T | Promise<T>,
  options: LockOptions = {},
): Promise<T | null> {
  // Missing in older engines and on pages without a secure origin.
  const locks: LockManager | undefined = globalThis.navigator?.locks;
  if (!locks) return work();
  return locks.request(name, options, (lock) => (lock ? work() : null));
}
