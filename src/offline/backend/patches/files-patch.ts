import { differenceBy } from 'es-toolkit';
import type { Attach } from '../api/schema.generated';
import type { EventRecord } from '../events/event-record';

const getKey = ({ shareID, url, filename }: Attach) => shareID || url || filename;

/**
 * For all times of a series. The files come as one list, that of the time which the person has seen; another one may
 * have some of its own, and gets only what was added or taken off.
 */
export function filesPatch(seen: readonly Attach[], files: readonly Attach[]) {
  const removed = differenceBy(seen, files, getKey);
  const added = differenceBy(files, seen, getKey);
  return ({ attaches, ...record }: EventRecord): EventRecord => {
    const kept = differenceBy(attaches, removed, getKey);
    return { ...record, attaches: [...kept, ...differenceBy(added, kept, getKey)] };
  };
}
