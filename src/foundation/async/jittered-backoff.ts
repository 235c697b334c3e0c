/**
 * A random pause whose range doubles with each attempt, so that many clients do not come back at the same
 * moment. The first attempt waits for nothing.
 */
export function getJitteredBackoff(
  attempt: number,
  maxMilliseconds: number,
  baseMilliseconds: number,
): number {
  if (attempt <= 1) return 0;
  return Math.min(Math.random() * baseMilliseconds * 2 ** (attempt - 1), maxMilliseconds);
}
