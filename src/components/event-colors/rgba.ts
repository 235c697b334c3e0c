import { clamp } from 'es-toolkit';

/** Channels from 0 to 255, and the opacity from 0 to 1. */
export type Rgba = readonly [red: number, green: number, blue: number, alpha: number];

export const BLACK: Rgba = [0, 0, 0, 1];
export const WHITE: Rgba = [255, 255, 255, 1];

export const HEX_COLOR = /^#(?:[\da-f]{3,4}|[\da-f]{6}|[\da-f]{8})$/i;

/** Reads "#1f6ff9" and "rgba(31, 111, 249, 0.5)". Nothing for what is no colour, such as a gradient or a variable. */
export function parseColor(text = ''): Rgba | undefined {
  if (HEX_COLOR.test(text)) {
    const digits = text.length < 7 ? text.replace(/\w/g, '$&$&') : text;
    const [red = 0, green = 0, blue = 0, alpha = 255] =
      digits.match(/\w\w/g)?.map((pair) => Number.parseInt(pair, 16)) ?? [];
    return [red, green, blue, Math.round(alpha / 2.55) / 100];
  }
  if (!/^rgba?\([\d\s.,]+\)$/.test(text)) return undefined;
  const [red = 0, green = 0, blue = 0, alpha = 1] = text.match(/[\d.]+/g)?.map(Number) ?? [];
  return [red, green, blue, alpha];
}

/** Without its opacity. */
export function toHex(color: Rgba): string {
  const pairs = color.slice(0, 3).map((channel) => Math.round(channel).toString(16).padStart(2, '0'));
  return `#${pairs.join('')}`;
}

/** The same hue and saturation; the lightness runs from 0 to 1, and a negative change darkens. */
export function lighten([red, green, blue, alpha]: Rgba, change: number): Rgba {
  const middle = (Math.max(red, green, blue) + Math.min(red, green, blue)) / 2;
  const newMiddle = clamp(middle + change * 255, 0, 255);
  const getRoom = (value: number) => Math.min(value, 255 - value);
  const move = (channel: number) =>
    newMiddle + ((channel - middle) * getRoom(newMiddle)) / (getRoom(middle) || 1);
  return [move(red), move(green), move(blue), alpha];
}

/** What the eye sees of a colour that lets the ground shine through. */
export function layOver(color: Rgba, ground: Rgba): Rgba {
  const mix = (index: 0 | 1 | 2) => color[index] * color[3] + ground[index] * (1 - color[3]);
  return [mix(0), mix(1), mix(2), 1];
}

function getLuminance([red, green, blue]: Rgba): number {
  const toLight = (value: number) =>
    value <= 10 ? value / 255 / 12.92 : ((value / 255 + 0.055) / 1.055) ** 2.4;
  return (
    0.2126 * toLight(Math.round(red)) +
    0.7152 * toLight(Math.round(green)) +
    0.0722 * toLight(Math.round(blue))
  );
}

/** From 1, for equal colours, to 21. */
export function getContrast(first: Rgba, second: Rgba): number {
  const ratio = (getLuminance(first) + 0.05) / (getLuminance(second) + 0.05);
  return Math.max(ratio, 1 / ratio);
}
