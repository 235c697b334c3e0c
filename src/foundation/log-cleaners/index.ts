export { cleanValue, describeError } from './clean-value';
export {
  authorizationCleaner,
  cleanText,
  createPropCleaner,
  defaultLogCleaners,
  tokenCleaner,
  type ValueCleaner,
} from './value-cleaners';
