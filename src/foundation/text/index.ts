export { capitalize } from './capitalize';
export { isValidEmail } from './is-valid-email';
export { joinNames } from './join-names';
export { createTransliterator, type TransliteratorOptions } from './transliterator';
export { type TrimOptions, trimString } from './trim-string';
