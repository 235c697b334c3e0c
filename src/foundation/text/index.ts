export { capitalize } from './capitalize';
export { isValidEmail } from './is-valid-email';
export { joinNames } from './join-names';
export { toShownLine } from './to-shown-line';
export { createTransliterator } from './transliterator';
export { trimString } from './trim-string';
