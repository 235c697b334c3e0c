export { type IdleOptions, runWhenIdle } from '@/foundation/async';
export { buildUrl, compactParams } from './build-url';
export { isUrl } from './is-url';
export { isValidEmail } from './is-valid-email';
export { omitTypename } from './omit-typename';
export { type ErrorResult, errorResult, type OkResult, okResult, type Result } from './result';
export { type TrimOptions, trimString } from './trim-string';
export { createUuid } from './uuid';
export {
  authorizationCleaner,
  CUT_MARK,
  cleanText,
  cleanValue,
  cookieCleaner,
  createPropCleaner,
  defaultLogCleaners,
  describeError,
  emailCleaner,
  tokenCleaner,
  type ValueCleaner,
} from './value-cleaners';
