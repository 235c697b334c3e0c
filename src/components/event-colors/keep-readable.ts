import { BLACK, getContrast, lighten, parseColor, type Rgba, toHex, WHITE } from './rgba';

const MIN_CONTRAST = 4.5;
const STEP = 0.04;

/**
 * The text colour, made lighter or darker only as far as it takes to be read on all the given grounds.
 * The rule of the cards suits pale calendars; one that another program made navy would be black on navy.
 */
export function keepReadable(text: string, grounds: readonly Rgba[]): string {
  const getWorstContrast = (color: Rgba) => Math.min(...grounds.map((ground) => getContrast(color, ground)));
  const given = parseColor(text) ?? BLACK;
  const step = getWorstContrast(WHITE) > getWorstContrast(BLACK) ? STEP : -STEP;
  let change = 0;
  while (Math.abs(change) < 1 && getWorstContrast(lighten(given, change)) < MIN_CONTRAST) change += step;
  return change === 0 ? text : toHex(lighten(given, change));
}
