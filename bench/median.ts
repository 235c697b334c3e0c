/**
 * Sorts a copy and takes the upper middle: [4, 1, 3, 2] gives 3, an empty list NaN.
 */
export function getMedian(durations: readonly number[]): number {
  const sorted = [...durations].sort((first, second) => first - second);
  return sorted[Math.floor(sorted.length / 2)] ?? Number.NaN;
}
