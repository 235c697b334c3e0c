/*
 * Checks the light and dark style sheets for text that is too faint on its background. Colours are
 * read out of the CSS text by name, turned into luminances and compared pair by pair, and the
 * pairs that fail are listed by name in the test's output. It also checks that the page colours
 * kept in code agree with the sheets.
 */
import { readFileSync } from 'node:fs';
import { describe, expect, it } from 'vitest';
import { PAGE_BACKGROUNDS } from './page-backgrounds';

/**
 * The lowest ratio accepted, on a scale from 1 for equal colours to 21 for black on white: (1 +
 * 0.05) / (0 + 0.05).
 */
const READABLE = 4.5;

/**
 * Finds just the values written as six lower-case hex digits; a token in another form is absent
 * from the answer.
 */
function readColours(appearance: string): Record<string, string> {
  const sheet = readFileSync(new URL(`./${appearance}.css`, import.meta.url), 'utf8');
  return Object.fromEntries(
    Array.from(sheet.matchAll(/--kesto--([\w-]+): (#[\da-f]{6});/g), ([, name = '', colour = '']) => [
      name,
      colour,
    ]),
  );
}

function getLuminance(colour: string): number {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((start) => {
    const part = Number.parseInt(colour.slice(start, start + 2), 16) / 255;
    return part <= 0.03928 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

function getContrast(first: string, second: string): number {
  // Sorted so that the lighter one ends up on top of the fraction, whichever way round the colours
  // are given.
  const [dark = 0, light = 0] = [getLuminance(first), getLuminance(second)].sort((a, b) => a - b);
  return (light + 0.05) / (dark + 0.05);
}

const texts = ['primary', 'secondary', 'tertiary', 'accent', 'positive', 'negative'].map(
  (name) => `color_text_${name}`,
);
const surfaces = ['content', 'modal', 'secondary', 'tertiary'].map((name) => `color_background_${name}`);
const fills = [
  'accent',
  'accent--active',
  'accent_invariable',
  'positive',
  'positive--active',
  'negative',
  'negative--active',
  'contrast',
];
/**
 * Pairs of a text token and a background token: 4 × 6 = 24 on surfaces, 8 on fills, 6 on tints and
 * 4 for calendar events, 42 in all.
 */
const pairs = [
  ...surfaces.flatMap((surface) => texts.map((text) => [text, surface])),
  ...fills.map((name) => ['color_text_contrast', `color_background_${name}`]),
  ...['accent', 'positive', 'negative'].flatMap((name) => [
    [`color_text_${name}`, `color_background_${name}_tint`],
    [`color_text_${name}`, `color_background_${name}_tint--active`],
  ]),
  ...['main_sky', 'sea', 'orange', 'violet'].map((name) => [
    `calendar_color_event_text_${name}`,
    `calendar_color_background_${name}_tint`,
  ]),
];

describe.each(['light', 'dark'] as const)('%s', (appearance) => {
  const colours = readColours(appearance);

  it('every text can be read on what it stands on', () => {
    const faint = pairs.filter(([text = '', surface = '']) => {
      const contrast = getContrast(colours[text] ?? 'missing', colours[surface] ?? 'missing');
      // Not the same as "contrast < READABLE": a token absent from the sheet becomes "missing",
      // which parses to NaN, and NaN must count as a failure.
      return !(contrast >= READABLE);
    });
    expect(faint).toEqual([]);
  });

  it('tells the colour of the page to those without a style sheet', () => {
    // The constant may use capitals, as "#19191A" does, while colours read from the sheet are in
    // lower case.
    expect(PAGE_BACKGROUNDS[appearance].toLowerCase()).toBe(colours.color_background);
  });
});
