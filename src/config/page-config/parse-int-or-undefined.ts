/**
 * Reads a leading decimal integer: "12px" gives 12, while empty, missing or non-numeric text gives
 * undefined.
 */
export function parseIntOrUndefined(text = ''): number | undefined {
  const number = Number.parseInt(text, 10);
  return Number.isNaN(number) ? undefined : number;
}
