import { BLACK, getContrast, lighten, parseColor, type Rgba, toHex, WHITE } from '@/components/event-colors';

/*
 * Authors choose colours for a white page. These elements are what the reader sees: they carry hints for the style
 * sheet, which the saved text never gets.
 */

const MIN_CONTRAST_ON_BLACK = 4;
const MIN_LIFTED_LIGHTNESS = 0.7;

/** A canvas knows the colours that go by a name. */
function readColor(text: string): Rgba | undefined {
  const spelt = parseColor(text);
  if (spelt) return spelt;
  const canvas = document.createElement('canvas').getContext('2d');
  if (!canvas) return undefined;
  canvas.fillStyle = text;
  return parseColor(String(canvas.fillStyle));
}

/** The same hue, as light as it was dark: black turns white. */
function lift(color: Rgba): Rgba {
  const channels = color.slice(0, 3);
  const lightness = (Math.max(...channels) + Math.min(...channels)) / 2 / 255;
  return lighten(color, Math.max(1 - lightness, MIN_LIFTED_LIGHTNESS) - lightness);
}

export function createColoredText(color: string): HTMLElement {
  const span = document.createElement('span');
  span.style.color = color;
  const ink = readColor(color);
  if (ink && getContrast(ink, BLACK) < MIN_CONTRAST_ON_BLACK) {
    span.style.setProperty('--color-on-dark', toHex(lift(ink)));
  }
  return span;
}

export function createHighlight(color: string | null): HTMLElement {
  const mark = document.createElement('mark');
  if (!color) return mark;
  mark.style.backgroundColor = color;
  const ground = readColor(color);
  if (ground && ground[3] === 1 && getContrast(ground, WHITE) > getContrast(ground, BLACK)) {
    mark.dataset.deep = '';
  }
  return mark;
}
