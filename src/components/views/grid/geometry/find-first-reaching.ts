/** The first entry that passes a test which, along the list, fails up to some point and holds from there on. */
export function findFirstReaching<T>(sorted: readonly T[], reaches: (entry: T) => boolean): T | undefined {
  let low = 0;
  let high = sorted.length;
  while (low < high) {
    const middle = (low + high) >> 1;
    const entry = sorted[middle];
    if (entry !== undefined && reaches(entry)) high = middle;
    else low = middle + 1;
  }
  return sorted[low];
}
