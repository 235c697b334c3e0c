export { capitalize } from './capitalize';
export { isSameEmail, normalizeEmail, toEmailSet, uniqueByEmail } from './email';
export { isValidEmail } from './is-valid-email';
export { joinLines } from './join-lines';
export { joinNames } from './join-names';
export { toShownLine } from './to-shown-line';
export { createTransliterator } from './transliterator';
export { trimString } from './trim-string';
