import { range } from 'es-toolkit';
import { IS_TABLET_YEAR_VIEW } from '@/config/constants';
import { toUserTimezone } from '@/config/user-time';

export const YEAR_TITLE_PATTERN = 'd MMMM yyyy';
export const MONTH_NAME_PATTERN = 'LLLL';

/** With at least this many years to either side, the list seems endless. */
const MIN_PADDING_YEARS = 200;

// The list must not shift under the finger at New Year.
const currentYear = toUserTimezone().getFullYear();

export function getYearsPerScreen(): number {
  return IS_TABLET_YEAR_VIEW ? 3 : 5;
}

/** Whole rows, with the current year at the start of its own, on a tablet in its middle. */
export function buildYearList(yearsPerRow: number): number[] {
  const half = Math.floor(yearsPerRow / 2);
  const first = IS_TABLET_YEAR_VIEW ? currentYear - half : currentYear;
  const last = IS_TABLET_YEAR_VIEW ? currentYear + half : currentYear + yearsPerRow - 1;
  const padding = Math.ceil(MIN_PADDING_YEARS / yearsPerRow) * yearsPerRow;
  return range(first - padding, last + padding + 1);
}
