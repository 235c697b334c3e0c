/**
 * Turns the key of a keyboard event into one fixed name, with both spellings of the space bar as
 * "Space", or undefined for a key outside the list.
 */
const KEYS = [
  'Enter',
  'Space',
  'Tab',
  'Escape',
  'Home',
  'End',
  'ArrowLeft',
  'ArrowRight',
  'ArrowUp',
  'ArrowDown',
  'PageUp',
  'PageDown',
] as const;

export type NormalizedKey = (typeof KEYS)[number];

export function normalizedKeyOf({ key }: { key: string }): NormalizedKey | undefined {
  // Browsers have called it by three names.
  const name = key === ' ' || key === 'Spacebar' ? 'Space' : key;
  return KEYS.find((one) => one === name);
}
