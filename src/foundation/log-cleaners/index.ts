export { cleanValue, describeError } from './clean-value';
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
