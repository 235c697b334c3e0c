/*
 * Calculates with colours given as CSS text. Text that cannot be parsed counts as black when
 * darkened or given an alpha, and as opaque when asked for its alpha.
 */
import { BLACK, HEX_COLOR, lighten, parseColor, toHex } from './rgba';

const DARKENING = 0.57;

export function darkenColor(color: string): string {
  return toHex(lighten(parseColor(color) ?? BLACK, -DARKENING));
}

export function withAlpha(color: string, alpha: number): string {
  // The slice drops the colour's own alpha, so the new one replaces it instead of multiplying with
  // it.
  const channels = (parseColor(color) ?? BLACK).slice(0, 3).join(', ');
  return alpha < 1 ? `rgba(${channels}, ${Number(alpha.toFixed(3))})` : `rgb(${channels})`;
}

export function getColorAlpha(color: string): number {
  return parseColor(color)?.[3] ?? 1;
}

export function isHexColor(color: string): boolean {
  return HEX_COLOR.test(color);
}

/**
 * Two stops at the same place make a hard edge, so gap and colour alternate without blending.
 */
export function toStripes(color: string): string {
  const gap = 'var(--kesto--color_background_content)';
  return `repeating-linear-gradient(135deg, ${gap} 0%, ${gap} var(--kesto--x1), ${color} var(--kesto--x1), ${color} var(--kesto--x2))`;
}

/** Black for what is no colour, such as a gradient or a variable. */
export function toUpperHexColor(color: string | undefined): string {
  return toHex(parseColor(color) ?? BLACK).toUpperCase();
}
