/** Of a rule. */
export interface SeriesEnd {
  count?: number | null | undefined;
  until?: string | null | undefined;
}

export function isSameEnd(one: SeriesEnd | null | undefined, other: SeriesEnd | null | undefined): boolean {
  // The until texts are compared as moments, so two spellings of one instant match; a null count
  // equals 0.
  const [end, otherEnd] = [one, other].map((rule) => [rule?.count || 0, Date.parse(rule?.until ?? '') || 0]);
  return String(end) === String(otherEnd);
}
