/**
 * Lengths in milliseconds, with a day taken as exactly 24 hours.
 */
export const SECOND_MS = 1000;
export const HOUR_MS = 3_600_000;
export const DAY_MS = 86_400_000;
