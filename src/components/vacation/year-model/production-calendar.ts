/*
 * Holds the days on which a year departs from the plain working week: hand-kept lists for single
 * years and holidays with the same dates in every year. Both use date strings, which are compared
 * as text, so the zero padding matters.
 */
import { range } from 'es-toolkit';

/** How a year's decree changes the usual week. Dates are "yyyy-MM-dd". */
export interface ProductionYear {
  /** Shortened working days before a holiday. */
  reducedDays: readonly string[];
  /**
   * A date may stand in reducedDays too, as 2025-11-01 does; it then counts as a shortened day.
   */
  workingWeekends?: readonly string[];
  extraWeekends: readonly string[];
}

/**
 * A year without an entry gives undefined, and only the fixed holidays and the user's own week
 * then shape it.
 */
export const PRODUCTION_CALENDAR: Readonly<Record<number, ProductionYear | undefined>> = {
  2023: {
    reducedDays: ['2023-02-22', '2023-03-07', '2023-11-03'],
    extraWeekends: ['2023-02-24', '2023-05-08', '2023-11-06'],
  },
  2024: {
    reducedDays: ['2024-02-22', '2024-03-07', '2024-05-08', '2024-06-11', '2024-11-02'],
    workingWeekends: ['2024-04-27', '2024-12-28'],
    extraWeekends: ['2024-04-29', '2024-04-30', '2024-05-10', '2024-12-30', '2024-12-31'],
  },
  2025: {
    reducedDays: ['2025-03-07', '2025-04-30', '2025-06-11', '2025-11-01'],
    workingWeekends: ['2025-11-01'],
    extraWeekends: ['2025-05-02', '2025-05-08', '2025-06-13', '2025-11-03', '2025-12-31'],
  },
  2026: {
    reducedDays: ['2026-04-30', '2026-05-08', '2026-06-11', '2026-11-03'],
    workingWeekends: [],
    extraWeekends: ['2026-01-09', '2026-03-09', '2026-05-11', '2026-12-31'],
  },
};

export interface Holiday {
  date: string;
  emoji: string;
}

export function getYearHolidays(year: number): Holiday[] {
  // The end of the range is exclusive: 1 to 8 January. One digit each, so the literal 0 is enough.
  return [
    ...range(1, 9).map((day) => ({ date: `${year}-01-0${day}`, emoji: '🎄' })),
    { date: `${year}-02-23`, emoji: '🌟' },
    { date: `${year}-03-08`, emoji: '🌷' },
    { date: `${year}-05-01`, emoji: '🌼' },
    { date: `${year}-05-09`, emoji: '⭐' },
    { date: `${year}-06-12`, emoji: '🇷🇺' },
    { date: `${year}-11-04`, emoji: '🇷🇺' },
  ];
}
