/** SQLite's texts for its primary result codes; the library passes on the text alone. */
const CODES: readonly (readonly [code: number, text: RegExp])[] = [
  [19, /constraint failed/],
  [11, /database disk image is malformed|malformed database schema/],
  [26, /file is not a database/],
  [13, /database or disk is full/],
  [10, /disk I\/O error/],
  [14, /unable to open database file|Could not open the database/],
  [8, /attempt to write a readonly database/],
  [6, /database table is locked/],
  [5, /database is locked/],
  [4, /query aborted/],
  [9, /^interrupted/],
  [18, /string or blob too big/],
  [20, /datatype mismatch/],
  [7, /out of memory/],
  [21, /bad parameter or other API misuse/],
];

/** The result code of a failure; 1, the general error, when its text is no fixed one. */
export function getResultCode(error: unknown): number {
  const text = String(error);
  return CODES.find(([, pattern]) => pattern.test(text))?.[0] ?? 1;
}
