import { requestResult } from './request';

/** Chromium answers with the first hundred records several times sooner than with any hundred after them. */
const PIECE_SIZE = 50;

/** The key of every fiftieth record. */
function findPieceStarts(
  source: IDBObjectStore | IDBIndex,
  range: IDBKeyRange | null,
): Promise<IDBValidKey[]> {
  const request = source.openKeyCursor(range);
  const starts: IDBValidKey[] = [];
  return new Promise((resolve, reject) => {
    request.onsuccess = () => {
      const cursor = request.result;
      if (!cursor) {
        resolve(starts);
        return;
      }
      const last = starts[starts.length - 1];
      // Records with the same key on an index stay together.
      if (last === undefined || indexedDB.cmp(last, cursor.key) !== 0) starts.push(cursor.key);
      cursor.advance(PIECE_SIZE);
    };
    request.onerror = () => reject(request.transaction?.error ?? request.error);
  });
}

/** All records of the range in its order; many of them are asked for in pieces, all at once. */
export async function getAllRecords<R>(
  source: IDBObjectStore | IDBIndex,
  range: IDBKeyRange | null,
): Promise<R[]> {
  const first = await requestResult<R[]>(source.getAll(range, PIECE_SIZE));
  if (first.length < PIECE_SIZE) return first;

  const starts = await findPieceStarts(source, range);
  const pieces = starts.map((start, index) => {
    const next = starts[index + 1];
    if (next !== undefined) return IDBKeyRange.bound(start, next, false, true);
    if (range?.upper === undefined) return IDBKeyRange.lowerBound(start);
    return IDBKeyRange.bound(start, range.upper, false, range.upperOpen);
  });
  const found = await Promise.all(pieces.map((piece) => requestResult<R[]>(source.getAll(piece))));
  return found.flat();
}
