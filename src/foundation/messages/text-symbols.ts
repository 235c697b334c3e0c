export const LOCALE = 'ru';

/** Messages take it as the value `nbsp`. */
export const NBSP = '\u00A0';
export const EM_DASH = '—';
export const NEWLINE = '\n';
export const MIDDLE_DOT = '·';
