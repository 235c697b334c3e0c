import { getOrCreate } from '@/foundation/functions';
import type { ListedModel } from '../model-core';

/** Told of every value that changes while it is the newest open transaction. */
export interface OpenTransaction {
  touch(model: ListedModel, path: string, previous: unknown): void;
  commit(): void;
}

/** Oldest first. */
export const openTransactions: OpenTransaction[] = [];

/** How many open transactions hold an attribute: client id of the model, path, count. */
export const holds = new Map<string, Map<string, number>>();

export function isHeld(cid: string, path: string): boolean {
  return (holds.get(cid)?.get(path) ?? 0) > 0;
}

export function addHold(cid: string, path: string): void {
  const paths = getOrCreate(holds, cid, () => new Map());
  paths.set(path, (paths.get(path) ?? 0) + 1);
}

/** Gives how many transactions still hold the attribute; below zero it was not held at all. */
export function releaseHold(cid: string, path: string): number {
  const paths = holds.get(cid);
  const count = (paths?.get(path) ?? 0) - 1;
  if (count > 0) paths?.set(path, count);
  else paths?.delete(path);
  if (paths?.size === 0) holds.delete(cid);
  return count;
}
