export { type IdleOptions, runWhenIdle } from '@/foundation/async';
export { buildUrl, compactParams } from './build-url';
export { cleanValue, describeError } from './clean-value';
export { isUrl } from './is-url';
export { isValidEmail } from './is-valid-email';
export { omitTypename } from './omit-typename';
export { type ErrorResult, errorResult, type OkResult, okResult, type Result } from './result';
export { type TrimOptions, trimString } from './trim-string';
export { createUuid } from './uuid';
export {
  authorizationCleaner,
  cleanText,
  cookieCleaner,
  createPropCleaner,
  defaultLogCleaners,
  emailCleaner,
  tokenCleaner,
  type ValueCleaner,
} from './value-cleaners';
