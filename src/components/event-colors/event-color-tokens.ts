import { EVENT_COLOR_SOLID_TOKENS_ENABLED } from '@/config/constants';
import eventColorGradientTokens from './tokens/event-color-gradient-tokens.module.css';
import eventColorSolidTokens from './tokens/event-color-solid-tokens.module.css';

function tokenRange(first: number, last: number): string[] {
  return Array.from({ length: last - first + 1 }, (_, index) => `G${String(first + index).padStart(2, '0')}`);
}

const GRADIENT_TOKENS = tokenRange(1, 10);
const SOLID_TOKENS = EVENT_COLOR_SOLID_TOKENS_ENABLED ? [...tokenRange(11, 18), ...tokenRange(21, 32)] : [];

/** The colours on offer, in the order of the palette. Any other that an event carries is not shown. */
export const EVENT_COLOR_TOKENS: ReadonlySet<string> = new Set([...GRADIENT_TOKENS, ...SOLID_TOKENS]);

/** The class that sets the variables a card of this colour is painted with. */
export function getEventColorTokenClass(token: string | null | undefined): string | undefined {
  if (!token || !EVENT_COLOR_TOKENS.has(token)) return undefined;
  return GRADIENT_TOKENS.includes(token) ? eventColorGradientTokens[token] : eventColorSolidTokens[token];
}
