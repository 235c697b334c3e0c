/*
 * Keeps one solution per host in browser storage, with reads and writes sharing one key builder:
 * "api.test" goes under "solution429:api.test", and a port would be part of it.
 */
import { LocalStorageWrapper } from '@/foundation/web-storage';

/** Solutions by host, under "solution429:" and the host. */
export const challenge429Storage = new LocalStorageWrapper();

function getSolutionKey(host: string): string {
  return `solution429:${host}`;
}

export function readSolution(host: string): string | null {
  return challenge429Storage.getItem(getSolutionKey(host));
}

export function storeSolution(host: string, solution: string): void {
  challenge429Storage.setItem(getSolutionKey(host), solution);
}
