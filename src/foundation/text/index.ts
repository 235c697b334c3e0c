export { capitalize } from './capitalize';
export { isValidEmail } from './is-valid-email';
export { joinNames } from './join-names';
export { createTransliterator } from './transliterator';
export { trimString } from './trim-string';
