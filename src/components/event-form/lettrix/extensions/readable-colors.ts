import {
  BLACK,
  getContrast,
  lighten,
  parseColor,
  type Rgba,
  toHex,
  toNumericColor,
  WHITE,
} from '@/components/event-colors';

/*
 * Authors choose colours for their own page, light or dark. These elements are what the reader sees: they carry hints
 * for the style sheet, which the saved text never gets.
 */

const MIN_CONTRAST_ON_BLACK = 4;
const MIN_LIFTED_LIGHTNESS = 0.7;
const MIN_CONTRAST_ON_WHITE = 2.5;
const MAX_LOWERED_LIGHTNESS = 0.25;
/** Below it, the page's own ground is what the text stands on. */
const MIN_GROUND_OPACITY = 0.5;

const readColor = (text: string) => parseColor(toNumericColor(text));

function getLightness(color: Rgba): number {
  const channels = color.slice(0, 3);
  return (Math.max(...channels) + Math.min(...channels)) / 2 / 255;
}

/** The same hue, as light as it was dark: black turns white. */
function lift(color: Rgba): Rgba {
  const lightness = getLightness(color);
  return lighten(color, Math.max(1 - lightness, MIN_LIFTED_LIGHTNESS) - lightness);
}

/** The other way round: white turns black. */
function lower(color: Rgba): Rgba {
  const lightness = getLightness(color);
  return lighten(color, Math.min(1 - lightness, MAX_LOWERED_LIGHTNESS) - lightness);
}

export function createColoredText(color: string): HTMLElement {
  const span = document.createElement('span');
  span.style.color = color;
  const ink = readColor(color);
  if (ink && getContrast(ink, BLACK) < MIN_CONTRAST_ON_BLACK) {
    span.style.setProperty('--color-on-dark', toHex(lift(ink)));
  }
  if (ink && getContrast(ink, WHITE) < MIN_CONTRAST_ON_WHITE) {
    span.style.setProperty('--color-on-light', toHex(lower(ink)));
  }
  return span;
}

export function createHighlight(color: string | null): HTMLElement {
  const mark = document.createElement('mark');
  if (!color) return mark;
  mark.style.backgroundColor = color;
  const ground = readColor(color);
  if (ground && ground[3] < MIN_GROUND_OPACITY) mark.dataset.sheer = '';
  if (ground && ground[3] === 1 && getContrast(ground, WHITE) > getContrast(ground, BLACK)) {
    mark.dataset.deep = '';
  }
  return mark;
}
