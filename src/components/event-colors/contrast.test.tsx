/*
 * Calculates the contrast between a card's text and its ground in both themes and demands at least
 * 4.5, the WCAG AA minimum for normal text. Token colours are read from the style sheets
 * themselves, while calendar colours go through getEventCellStyle. Each test collects the
 * unreadable cases and expects none, so a failure lists them all.
 */
import { readFileSync } from 'node:fs';
import { readability, TinyColor } from '@ctrl/tinycolor';
import { describe, expect, it } from 'vitest';
import { AttendeeStatus } from '@/config';
import { PAGE_BACKGROUNDS } from '@/kit';
import { getEventCellStyle } from './event-cell-style';

const sheet = readFileSync(`${import.meta.dirname}/tokens/event-colors-base.module.css`, 'utf8');
const tokenSheets = ['gradient', 'solid']
  .map((kind) => readFileSync(`${import.meta.dirname}/tokens/event-color-${kind}-tokens.module.css`, 'utf8'))
  .join('');

/**
 * Reads up to the first closing brace, so a block must not contain nested ones. An unknown class
 * gives an empty object.
 */
function readVariables(text: string, className: string): Record<string, string> {
  const body = text.split(`.${className} {`)[1]?.split('}')[0] ?? '';
  return Object.fromEntries(
    [...body.matchAll(/(--[\w-]+):([^;]+);/g)].map(([, name, value]) => [name, value?.trim()]),
  );
}

describe.each([
  ['light', 'Light'],
  ['dark', 'Dark'],
] as const)('in the %s theme a card can be read', (appearance, suffix) => {
  const page = PAGE_BACKGROUNDS[appearance];
  // A translucent ground is laid over the page first, since its visible colour depends on what is
  // below. Without an alpha argument the ground's own is used.
  const getContrast = (text: string, ground: string, alpha?: number) => {
    const fill = new TinyColor(ground);
    return readability(
      text,
      fill
        .setAlpha(alpha ?? fill.getAlpha())
        .onBackground(page)
        .toHexString(),
    );
  };

  it('in every colour of its own, at every strength, in stripes and as an outline', () => {
    // The last selector is spelled with both class names and the line break, because readVariables
    // looks for the exact text before the brace.
    const theme = Object.assign(
      {},
      ...['gradients', 'colors', 'borders'].map((layer) => readVariables(sheet, layer + suffix)),
      readVariables(sheet, 'gradientsLight,\n.gradientsDark'),
    );
    const tokens = tokenSheets.match(/G\d\d/g) ?? [];
    // Without a fixed count, a pattern that matches nothing would let the test pass with no token
    // checked.
    expect(tokens).toHaveLength(30);

    const unreadable = tokens.filter((token) => {
      // A token's variable holds var(--x); slice(4, -1) leaves --x, which is looked up in the
      // theme. Channel variables inside that value are then replaced by their numbers.
      const read = (name: string): string =>
        theme[readVariables(tokenSheets, token)[name]?.slice(4, -1) ?? ''].replace(
          /var\((--[\w-]+-rgb)\)/g,
          (_use: string, channels: string) => theme[channels],
        );
      const stops = read('--backgroundColor').match(/\d+, \d+, \d+/g) ?? [];
      expect(stops).toHaveLength(2);
      // Alpha 0 leaves the bare page, as under an outlined card. The border colour at 0.4 is what
      // getEventTokenBackground uses for stripes.
      const grounds = [
        ...stops.flatMap((stop) => [1, 0.9, 0.4, 0].map((alpha) => ({ rgb: stop, alpha }))),
        { rgb: read('--borderColorRGB'), alpha: 0.4 },
      ];
      // Written as a negated >=, so that a contrast of NaN also counts as unreadable.
      return grounds.some(
        ({ rgb, alpha }) => !(getContrast(read('--textColor'), `rgb(${rgb})`, alpha) >= 4.5),
      );
    });
    expect(unreadable).toEqual([]);
  });

  it("in any calendar's colour, whatever the answer, also when it is over", () => {
    // Four steps in each of three channels give 64 colours, to which six more are added below.
    const steps = ['0', '5', 'a', 'f'];
    const colors = steps.flatMap((red) =>
      steps.flatMap((green) => steps.map((blue) => `#${red}${green}${blue}`)),
    );
    const cards = [...colors, '#9EDBFF', '#86DE8C', '#FFD27D', '#B3A5F0', '#F2A0A0', '#C9E8A2'].flatMap(
      (calendarColor) =>
        Object.values(AttendeeStatus).flatMap((eventStatus) =>
          [{}, { isPassed: true }, { isActive: true }].map((state) => ({
            calendarColor,
            eventStatus,
            ...state,
          })),
        ),
    );

    const unreadable = cards.filter((card) => {
      const { color = '', background = '' } = getEventCellStyle(card, appearance).inlineStyles;
      // Text on stripes crosses both the bare page and the colour, so it has to be readable on
      // each.
      const grounds = background.includes('gradient')
        ? [page, background.match(/rgba\([^)]+\)/)?.[0] ?? '']
        : [background];
      return grounds.some((ground) => getContrast(color, ground) < 4.5);
    });
    expect(unreadable).toEqual([]);
  });
});
