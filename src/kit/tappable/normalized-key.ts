export type NormalizedKey =
  | 'Enter'
  | 'Space'
  | 'Tab'
  | 'Escape'
  | 'Home'
  | 'End'
  | 'ArrowLeft'
  | 'ArrowRight'
  | 'ArrowUp'
  | 'ArrowDown'
  | 'PageUp'
  | 'PageDown';

const KEYS: Partial<Record<string, NormalizedKey>> = {
  Enter: 'Enter',
  ' ': 'Space',
  Space: 'Space',
  Spacebar: 'Space',
  Tab: 'Tab',
  Escape: 'Escape',
  Home: 'Home',
  End: 'End',
  ArrowLeft: 'ArrowLeft',
  ArrowRight: 'ArrowRight',
  ArrowUp: 'ArrowUp',
  ArrowDown: 'ArrowDown',
  PageUp: 'PageUp',
  PageDown: 'PageDown',
};

export function normalizedKeyOf(event: { key: string }): NormalizedKey | undefined {
  return Object.hasOwn(KEYS, event.key) ? KEYS[event.key] : undefined;
}
