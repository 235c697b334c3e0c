/* Minutes, as the time grid drags and resizes by them. */
export const DURATION_15_MIN = 15;
export const DURATION_30_MIN = 30;
export const DURATION_60_MIN = 60;
