import { onNextTurn } from './next-turn';

const SLICE_LENGTH = 16_000;
/** Stands where a long text was taken out. */
const GAP = `gap-${Math.random()}`;

/**
 * The JSON of a post. A native side takes a whole stored cache at once, on a thread of its own; here it is written in
 * slices, so that the page's long tasks are the page's own.
 */
export async function writeBody(post: unknown): Promise<string | Blob> {
  const longTexts: string[] = [];
  const json = writeJson(post, longTexts);
  if (longTexts.length === 0) return json;
  const parts: BlobPart[] = [];
  for (const [index, part] of json.split(GAP).entries()) {
    parts.push(part);
    const text = longTexts[index] ?? '';
    for (let start = 0; start < text.length; start += SLICE_LENGTH) {
      parts.push(new Blob([JSON.stringify(text.slice(start, start + SLICE_LENGTH)).slice(1, -1)]));
      await new Promise<void>(onNextTurn);
    }
  }
  return new Blob(parts);
}

/** A page may hand over anything; what has no JSON form is named instead. */
export function writeJson(value: unknown, longTexts?: string[]): string {
  const path: unknown[] = [];
  return JSON.stringify(value, function (this: unknown, _key, field: unknown) {
    if (typeof field === 'function') return '[function]';
    if (typeof field === 'bigint') return String(field);
    if (longTexts && typeof field === 'string' && field.length > SLICE_LENGTH) {
      longTexts.push(field);
      return GAP;
    }
    if (typeof field !== 'object' || field === null) return field;
    while (path.length > 0 && path[path.length - 1] !== this) path.pop();
    if (path.includes(field)) return '[cycle]';
    path.push(field);
    return field;
  });
}
