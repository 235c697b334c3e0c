import { toKey } from '../key-range';
import { getByPath } from '../member-path';
import { requestResult } from './request';

/** Chromium hands over a thousand records by the hundred in half the time that it takes for all at once. */
const PIECE_SIZE = 100;
/** As many as a week or a month usually holds come at once: a second question would cost more than it saves. */
const FIRST_PIECE_SIZE = 250;

type Source = IDBObjectStore | IDBIndex;

function createKeyReader(keyPath: string | string[]): (record: unknown) => IDBValidKey {
  return typeof keyPath === 'string'
    ? (record) => toKey(getByPath(record, keyPath))
    : (record) => keyPath.map((path) => toKey(getByPath(record, path)));
}

function startAt(key: IDBValidKey, range: IDBKeyRange | null): IDBKeyRange {
  return range?.upper === undefined
    ? IDBKeyRange.lowerBound(key)
    : IDBKeyRange.bound(key, range.upper, false, range.upperOpen);
}

/** All records of the range, in its order. */
export async function getAllRecords<R>(source: Source, range: IDBKeyRange | null): Promise<R[]> {
  const { keyPath } = source;
  // Where a record has several keys, it does not tell under which it was found.
  const hasOneKey = keyPath !== null && !('multiEntry' in source && source.multiEntry);
  if (!hasOneKey) return requestResult<R[]>(source.getAll(range));

  const readKey = createKeyReader(keyPath);
  const records: R[] = [];
  let rest = range;
  // On an index others may share the key of the last record, so the next piece begins with that key again.
  let repeated = 0;
  let size = FIRST_PIECE_SIZE;
  let piece = await requestResult<R[]>(source.getAll(rest, size));
  while (piece.length === size) {
    records.push(...piece.slice(repeated));
    const lastKey = readKey(piece[size - 1]);
    repeated = piece.filter((record) => indexedDB.cmp(readKey(record), lastKey) === 0).length;
    size = Math.max(PIECE_SIZE, 2 * repeated);
    rest = startAt(lastKey, range);
    piece = await requestResult<R[]>(source.getAll(rest, size));
  }
  return [...records, ...piece.slice(repeated)];
}
