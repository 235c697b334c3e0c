/**
 * Shifts the kept digits before the point: 1.236 becomes 123.6, 124, 1.24.
 */
export function roundTo(value: number, digits = 2): number {
  const scale = 10 ** digits;
  return Math.round(value * scale) / scale;
}
