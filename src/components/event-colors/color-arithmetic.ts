import { type Colord, colord, getFormat } from 'colord';

const DARKENING = 0.57;

export function darkenColor(color: string): string {
  return colord(color).darken(DARKENING).alpha(1).toHex();
}

export function withAlpha(color: string, alpha: number): string {
  return colord(color).alpha(alpha).toRgbString();
}

export function getColorAlpha(color: string): number {
  return colord(color).alpha();
}

export function isHexColor(color: string): boolean {
  return getFormat(color) === 'hex';
}

export function toStripes(color: string): string {
  const gap = 'var(--kesto--color_background_content)';
  return `repeating-linear-gradient(135deg, ${gap} 0%, ${gap} var(--kesto--x1), ${color} var(--kesto--x1), ${color} var(--kesto--x2))`;
}

/** Black for what is no colour, such as a gradient or a variable. */
export function toUpperHexColor(color: string | undefined): string {
  return colord(color ?? '')
    .alpha(1)
    .toHex()
    .toUpperCase();
}

/** What the eye sees of a colour that lets the ground shine through. */
export function layOver(color: Colord, ground: Colord): Colord {
  const [top, under] = [color.toRgb(), ground.toRgb()];
  const mix = (channel: 'r' | 'g' | 'b') => top[channel] * top.a + under[channel] * (1 - top.a);
  return colord({ r: mix('r'), g: mix('g'), b: mix('b') });
}

function getLuminance(color: Colord): number {
  const { r, g, b } = color.toRgb();
  const toLight = (value: number) =>
    value <= 10 ? value / 255 / 12.92 : ((value / 255 + 0.055) / 1.055) ** 2.4;
  return 0.2126 * toLight(r) + 0.7152 * toLight(g) + 0.0722 * toLight(b);
}

/** From 1, for equal colours, to 21. */
export function getContrast(first: Colord, second: Colord): number {
  const ratio = (getLuminance(first) + 0.05) / (getLuminance(second) + 0.05);
  return Math.max(ratio, 1 / ratio);
}
