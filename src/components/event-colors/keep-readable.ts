import { type Colord, colord } from 'colord';
import { getContrast } from './color-arithmetic';

const MIN_CONTRAST = 4.5;
const STEP = 0.04;

/**
 * The text colour, made lighter or darker only as far as it takes to be read on all the given grounds.
 * The rule of the cards suits pale calendars; one that another program made navy would be black on navy.
 */
export function keepReadable(text: string, grounds: readonly Colord[]): string {
  const getWorstContrast = (color: string) =>
    Math.min(...grounds.map((ground) => getContrast(colord(color), ground)));
  const step = getWorstContrast('#fff') > getWorstContrast('#000') ? STEP : -STEP;
  let color = text;
  for (
    let change = step;
    Math.abs(change) < 1 + STEP && getWorstContrast(color) < MIN_CONTRAST;
    change += step
  ) {
    color = colord(text).lighten(change).alpha(1).toHex();
  }
  return color;
}
